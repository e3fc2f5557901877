/**
 * A question whose answer counts only as long as no newer one has been asked: an overtaken call gives undefined,
 * whatever has become of it.
 */
export function newest<A extends unknown[], T>(ask: (...input: A) => Promise<T>) {
  let turn = 0
  return async (...input: A): Promise<T | undefined> => {
    const asked = ++turn
    try {
      const answer = await ask(...input)
      return asked === turn ? answer : undefined
    } catch (error) {
      if (asked === turn) throw error
    }
  }
}
