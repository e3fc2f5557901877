/** Rows that fill a screen are there at once. All others come when the list has been measured, a frame later. */
export const firstRows = [...Array(10).keys()]
