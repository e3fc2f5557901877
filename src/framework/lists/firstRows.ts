/** Rendered before the list has been measured. The others follow a frame later. */
export const firstRows = [...Array(10).keys()]
