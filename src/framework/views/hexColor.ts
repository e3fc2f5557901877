/** A colour of the server's or a design's, as in "212121", "#212121" or "0xFF212121", for a style. */
export function hexColor(text: string, opacity = 1) {
  const digits = text.replaceAll('#', '').replaceAll('0x', '')
  return colorFromValue(/^[0-9a-f]+$/i.test(digits) ? parseInt(digits, 16) : 0, opacity)
}

/** Alpha, red, green and blue from the top byte down; the opacity is added to the alpha bits. */
export function colorFromValue(value: number, opacity: number) {
  const color = (value | (Math.round(opacity * 255) << 24)) >>> 0
  const [alpha, ...rgb] = color.toString(16).padStart(8, '0').match(/../g)!
  return `#${rgb.join('')}${alpha}`
}
