import { debugPrint } from '@/data/log'

export const routeLogWriter = (text: string, { isError = false } = {}) =>
  debugPrint(`** ${text}. isError: [${isError}]`)
