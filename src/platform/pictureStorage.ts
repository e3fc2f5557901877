/**
 * What the addresses of uploaded pictures can do (Qiniu cloud storage). The app ends each with the picture's width
 * and height when it has uploaded it: "…?w=1080&h=1440".
 */
const uploaded = /^([^?]+)\?w=(\d+)&h=(\d+)$/

/** Height by width; null when the address doesn't tell. */
export function proportionsOf(address: string | null | undefined) {
  const [, , width, height] = uploaded.exec(address ?? '') ?? []
  return Number(width) && Number(height) ? Number(height) / Number(width) : null
}

/** The address of the same picture, no wider than it is shown. Other pictures come as they are. */
export function inWidth(address: string, pixels: number) {
  const [, plain, width] = uploaded.exec(address) ?? []
  return Number(width) > pixels ? `${plain}?imageView2/2/w/${pixels}` : address
}
