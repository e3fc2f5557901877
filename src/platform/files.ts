interface LocalFile {
  /** What a picture or video element can show. */
  address: string
  file: File
}

/** Local files of this run by their path, which begins with "/": what the user has picked or the app has made. */
const local = new Map<string, LocalFile>()
let made = 0

export const files = {
  /** Keeps bytes as a file. Its path ends with the name, but two files of one name have two paths. */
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
  /** Sets the file's memory free. */
  remove(path: string) {
    if (local.has(path)) URL.revokeObjectURL(local.get(path)!.address)
    local.delete(path)
  },
  /** An address that a picture or video element can show; none for a path that isn't the app's own. */
  addressOf: (path: string) => local.get(path)?.address ?? null,
  /** Loads a picture into the web view's cache; gives the address to show once it is there. */
  async loadPicture(address: string) {
    const picture = new Image()
    picture.src = local.get(address)?.address ?? address
    await picture.decode()
    return picture.src
  },
}
