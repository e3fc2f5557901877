/** Sets the time zone of this process to China's. Import it before all modules that create dates. */
export const chinaTime = 'Asia/Shanghai'
process.env.TZ = chinaTime
