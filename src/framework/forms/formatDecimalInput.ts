/** Returns the typed text as an amount with at most two decimals, or the old text if that isn't possible. */
export function formatDecimalInput(old: string, typed: string) {
  const text = typed.replaceAll(',', '.')
  if (text.startsWith('.')) return '0.'
  if (!text) return ''
  if (!/[0-9]/.test(text)) return old
  if (/^0[1-9]/.test(text)) return '0'
  if (text.startsWith('00')) return old
  const [, fraction = '', ...more] = text.split('.')
  const refused = more.length > 0 || fraction.length > 2 || (text.includes('.') && text.endsWith('00'))
  return refused ? old : text
}
