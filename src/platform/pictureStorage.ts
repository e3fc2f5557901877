// Pictures in the cloud storage (Qiniu). After an upload the app appends the width and height to the URL:
// "…?w=1080&h=1440".

export function proportionsOf(address: string | null | undefined) {
  const sizes = new URLSearchParams(address?.split('?')[1])
  const [width, height] = ['w', 'h'].map((side) => Number(sizes.get(side)))
  return width > 0 && height > 0 ? height / width : null
}

/** URL of a copy that is no wider than `pixels`. Other pictures keep their URL. */
export function withMaxWidth(address: string, pixels: number) {
  const [, plain, width] = /^([^?]+)\?w=(\d+)&h=\d+$/.exec(address) ?? []
  return Number(width) > pixels ? `${plain}?imageView2/2/w/${pixels}` : address
}
