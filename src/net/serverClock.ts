/** Milliseconds that the server's clock is ahead of the phone's, which may be wrong by hours. */
let lead = 0

export function readServerClock(date: string | null | undefined) {
  const time = Date.parse(date ?? '')
  if (!isNaN(time)) lead = time - Date.now()
}

/** Behind the server's clock by at most the duration of one response, and never ahead of it. */
export const serverNow = () => Date.now() + lead
