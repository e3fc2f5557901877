export function parseNumber(text: string): number | null {
  return /^\s*[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?\s*$/i.test(text) ? Number(text) : null
}

/** Truncates decimals. */
export function parseInteger(text: string): number | null {
  const number = parseNumber(text)
  return number === null ? null : Math.trunc(number)
}

export function parseUrl(address: string | null | undefined): URL | null {
  try {
    return new URL(address ?? '')
  } catch {
    return null
  }
}
