/** How far the server's clock is ahead of the phone's, which may be wrong by hours. */
let lead = 0

/** An answer's "Date" says what time it was there when it was sent. */
export function readServerClock(date: string | null | undefined) {
  const time = Date.parse(date ?? '')
  if (!isNaN(time)) lead = time - Date.now()
}

/** Never later than it is on the server, and earlier by no more than a slow answer took. */
export const serverNow = () => Date.now() + lead
