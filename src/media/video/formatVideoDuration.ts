const two = (number: number) => String(number).padStart(2, '0')

/** 309 becomes 05:09, and 4500 becomes 01:15:00. */
export function formatVideoDuration(seconds: number) {
  const whole = Math.floor(seconds)
  const hours = Math.floor(whole / 3600)
  const rest = `${two(Math.floor(whole / 60) % 60)}:${two(whole % 60)}`
  return hours ? `${two(hours)}:${rest}` : rest
}
