/** Local files of this run by their path, which begins with "/": what the app has picked or made itself. */
const local = new Map<string, string>()

export const files = {
  async write(path: string, bytes: Blob) {
    URL.revokeObjectURL(local.get(path) ?? '')
    local.set(path, URL.createObjectURL(bytes))
  },
  /** An address that a picture or video element can show; none for a path that isn't the app's own. */
  addressOf: (path: string) => local.get(path) ?? null,
  /** Loads a picture into the web view's cache; gives the address to show once it is there. */
  async loadPicture(address: string) {
    const picture = new Image()
    picture.src = local.get(address) ?? address
    await picture.decode()
    return picture.src
  },
}
