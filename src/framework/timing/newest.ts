/** Earlier calls that are still running resolve to undefined, even if they fail. */
export function newest<A extends unknown[], T>(request: (...input: A) => Promise<T>) {
  let calls = 0
  return async (...input: A): Promise<T | undefined> => {
    const call = ++calls
    try {
      const response = await request(...input)
      return call === calls ? response : undefined
    } catch (error) {
      if (call === calls) throw error
    }
  }
}
