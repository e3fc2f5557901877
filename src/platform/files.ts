interface LocalFile {
  address: string
  file: File
}

/** Picked or created since the start, by path. Paths begin with "/". */
const local = new Map<string, LocalFile>()
/** Makes paths unique across runs, because some files are stored for the next one. */
let made = Date.now()

export const files = {
  add(bytes: Blob, name: string) {
    const path = `/${++made}/${name}`
    files.restore(path, bytes)
    return path
  },
  restore(path: string, bytes: Blob) {
    const file = new File([bytes], path.replace(/^.*\//, ''), { type: bytes.type })
    local.set(path, { address: URL.createObjectURL(file), file })
  },
  read(path: string) {
    const kept = local.get(path)
    if (!kept) throw new Error('no file of the app')
    return kept.file
  },
  remove(path: string) {
    if (local.has(path)) URL.revokeObjectURL(local.get(path)!.address)
    local.delete(path)
  },
  /** URL for picture and video elements. */
  addressOf: (path: string) => local.get(path)?.address ?? null,
  async loadPicture(address: string) {
    const picture = new Image()
    picture.src = local.get(address)?.address ?? address
    await picture.decode()
    return picture.src
  },
}
