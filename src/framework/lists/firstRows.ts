/** Indexes of the rows that render at once. The others render a frame later, when the list has been measured. */
export const firstRows = [...Array(10).keys()]
