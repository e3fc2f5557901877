// The addresses of uploaded pictures (Qiniu cloud storage). The app ends each with the picture's width and height
// when it has uploaded it: "…?w=1080&h=1440".

/** Height by width; null when the address doesn't tell. */
export function proportionsOf(address: string | null | undefined) {
  const sizes = new URLSearchParams(address?.split('?')[1])
  const [width, height] = ['w', 'h'].map((side) => Number(sizes.get(side)))
  return width > 0 && height > 0 ? height / width : null
}

/** The address of the same picture, no wider than it is shown. Other pictures come as they are. */
export function inWidth(address: string, pixels: number) {
  const [, plain, width] = /^([^?]+)\?w=(\d+)&h=\d+$/.exec(address) ?? []
  return Number(width) > pixels ? `${plain}?imageView2/2/w/${pixels}` : address
}
