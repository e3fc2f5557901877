/**
 * Finds the address of a bundled picture by its bare name, from a table that is built once when
 * the module loads.
 */
const pictures = import.meta.glob<string>('/assets/images/*', {
  eager: true,
  query: '?url&no-inline',
  import: 'default',
})

/**
 * '/assets/images/ic_empty.svg' becomes 'ic_empty'. Of two files that differ only in the
 * extension, the later one wins.
 */
const baseName = (path: string) => path.replace(/^.*\//, '').replace(/\.\w+$/, '')
const addresses = new Map(Object.entries(pictures).map(([path, address]) => [baseName(path), address]))

/** Ignores the file extension. */
export const assetPicture = (name: string) => addresses.get(baseName(name)) ?? null
