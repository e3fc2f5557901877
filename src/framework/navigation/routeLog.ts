import { debugPrint } from '@/data/log'

/** What the page stack says of itself. */
export const routeLogWriter = (text: string, { isError = false } = {}) =>
  debugPrint(`** ${text}. isError: [${isError}]`)
