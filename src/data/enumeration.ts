/** An enumeration whose members are their own text form: the enumeration's name, a point, the member's name. */
export function enumeration<const N extends string, const M extends string>(name: N, ...members: M[]) {
  return Object.freeze(Object.fromEntries(members.map((member) => [member, `${name}.${member}`]))) as {
    readonly [K in M]: `${N}.${K}`
  }
}

/** Any member of an enumeration. */
export type MemberOf<E> = E[keyof E]

/** An enumeration whose members carry a value for the server; in texts they read like those of `enumeration`. */
export function valuedEnumeration<const N extends string, const V extends Record<string, unknown>>(
  name: N,
  values: V,
) {
  const entries = Object.entries(values).map(([member, value]) => {
    return [member, Object.freeze({ value, toString: () => `${name}.${member}` })]
  })
  return Object.freeze(Object.fromEntries(entries)) as {
    readonly [K in keyof V]: { readonly value: V[K]; toString(): string }
  }
}
