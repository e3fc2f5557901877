interface LocalFile {
  /** Object URL for picture and video elements. */
  address: string
  file: File
}

/** Files that were picked or created since the start, by path. Paths begin with "/". */
const local = new Map<string, LocalFile>()
let made = 0

export const files = {
  /** Returns a unique path that ends with the name. */
  add(bytes: Blob, name: string) {
    const path = `/${++made}/${name}`
    const file = new File([bytes], name, { type: bytes.type })
    local.set(path, { address: URL.createObjectURL(file), file })
    return path
  },
  read(path: string) {
    const kept = local.get(path)
    if (!kept) throw new Error('no file of the app')
    return kept.file
  },
  /** Frees the file's memory. */
  remove(path: string) {
    if (local.has(path)) URL.revokeObjectURL(local.get(path)!.address)
    local.delete(path)
  },
  /** URL for picture and video elements. Null for an unknown path. */
  addressOf: (path: string) => local.get(path)?.address ?? null,
  /** Preloads a picture from a path or URL and returns the URL to show. */
  async loadPicture(address: string) {
    const picture = new Image()
    picture.src = local.get(address)?.address ?? address
    await picture.decode()
    return picture.src
  },
}
