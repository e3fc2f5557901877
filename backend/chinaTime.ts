/**
 * The world runs on China's time, on a computer in any zone: every date of this process is written and read by it.
 * Imported before all that makes dates.
 */
export const chinaTime = 'Asia/Shanghai'
process.env.TZ = chinaTime
