const pictures = import.meta.glob<string>('/assets/images/*', {
  eager: true,
  query: '?url&no-inline',
  import: 'default',
})

const baseName = (path: string) => path.replace(/^.*\//, '').replace(/\.\w+$/, '')
const addresses = new Map(Object.entries(pictures).map(([path, address]) => [baseName(path), address]))

/** The address of one of the app's own pictures, by its name with any ending. */
export const assetPicture = (name: string) => addresses.get(baseName(name)) ?? null
