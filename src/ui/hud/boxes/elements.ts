/** Signs of the five elements, by the number of their pedestal from 0. */
export const ELEMENT_ICONS = ['jin.png', 'mu.png', 'shui.png', 'huo.png', 'tu.png'] as const
