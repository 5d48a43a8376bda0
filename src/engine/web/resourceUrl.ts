const { VITE_VERSION } = import.meta.env

/** Where a file of the game lies. Hosts may keep files for long: those of another build have another address. */
export function resourceUrl(path: string): string {
  return `res/${path.replace(/^res\//, '')}${VITE_VERSION ? `?v=${VITE_VERSION}` : ''}`
}
