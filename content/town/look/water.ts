/** Height of the canals and the lake. */
export const WATER_Y = 0.95
