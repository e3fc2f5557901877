import { Capacitor } from '@capacitor/core'

interface LocalFile {
  /** What a picture or video element can show. */
  address: string
  bytes?: Blob
}

/** Local files of this run by their path, which begins with "/": what the app has picked or made itself. */
const local = new Map<string, LocalFile>()
let made = 0

export const files = {
  /** Keeps bytes as a file. Its path ends with the name, but two files of one name have two paths. */
  add(bytes: Blob, name: string) {
    const path = `/${++made}/${name}`
    local.set(path, { address: URL.createObjectURL(bytes), bytes })
    return path
  },
  /** Makes a file of the phone known, which its own picker has handed over. */
  adopt: (path: string) => void local.set(path, { address: Capacitor.convertFileSrc(path) }),
  async read(path: string) {
    const file = local.get(path)
    if (!file) throw new Error('no file of the app')
    return file.bytes ?? (await fetch(file.address)).blob()
  },
  /** Sets the file's memory free. */
  remove(path: string) {
    if (local.get(path)?.bytes) URL.revokeObjectURL(local.get(path)!.address)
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
