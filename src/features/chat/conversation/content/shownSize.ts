/**
 * Scales pictures down until the longer side is at most 180, and never enlarges them except to
 * reach the minimum side.
 */
const longest = 180
const shortest = 60

/** In design units. */
export function shownSize({ width, height }: { width: number; height: number }) {
  if (!width || !height) return { width: 120, height: 120 }
  const scale = Math.min(longest / Math.max(width, height), 1)
  // 1000 × 200 is scaled by 0.18 to 180 × 36, and the height then rises to 60.
  const fit = (length: number) => Math.round(Math.max(shortest, length * scale))
  return { width: fit(width), height: fit(height) }
}

export const sizeStyle = (picture: { width: number; height: number }) => {
  const { width, height } = shownSize(picture)
  return { width: `calc(var(--spacing) * ${width})`, height: `calc(var(--spacing) * ${height})` }
}
