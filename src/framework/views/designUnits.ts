/** A length of the design, for a style: there the screen is 375 units wide. */
export const units = (count: number) => `calc(var(--spacing) * ${count})`
