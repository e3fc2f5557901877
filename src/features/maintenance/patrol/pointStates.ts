/**
 * Numbers the results of a point and maps each to a Chinese text and a theme for display.
 */
export const PointState = { faulty: 0, normal: 1, skipped: 2, rectified: 3 } as const

const inspectionResultStateTexts: Record<number, string> = {
  [PointState.faulty]: '需整改',
  [PointState.normal]: '正常',
  [PointState.skipped]: '跳过',
  [PointState.rectified]: '已整改',
}

/**
 * Null looks up -1, which isn't a key, and so gives the empty text.
 */
export const pointStateText = (state: number | null) => inspectionResultStateTexts[state ?? -1] ?? ''

/**
 * Skipped, rectified, unknown and null states share blue.
 */
export function pointStateTheme(state: number | null) {
  if (state === PointState.faulty) return 'red'
  return state === PointState.normal ? 'green' : 'blue'
}
