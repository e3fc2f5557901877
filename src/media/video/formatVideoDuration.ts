const two = (number: number) => String(number).padStart(2, '0')

/** Seconds as 05:09, or as 01:15:00 from an hour on. */
export function formatVideoDuration(seconds: number) {
  const whole = Math.floor(seconds)
  const hours = Math.floor(whole / 3600)
  const rest = `${two(Math.floor(whole / 60) % 60)}:${two(whole % 60)}`
  return hours ? `${two(hours)}:${rest}` : rest
}
