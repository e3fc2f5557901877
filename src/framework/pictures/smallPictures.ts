const small = new Map<string, string>()

/** A picture has been shown in a smaller size than it has. */
export function rememberSmall(whole: string, address: string) {
  small.delete(whole)
  small.set(whole, address)
  if (small.size > 300) small.delete(small.keys().next().value!)
}

/** The smaller one of a picture that was shown last: the browser has it at hand. */
export const smallOf = (whole: string) => small.get(whole)
