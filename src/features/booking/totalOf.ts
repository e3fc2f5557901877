import Big from 'big.js'
import type { ZoneSession } from './detail/zoneSessions'

export const totalOf = (sessions: ZoneSession[]) =>
  sessions.reduce((sum, { sessionTotalPrice }) => sum.plus(sessionTotalPrice ?? 0), Big(0)).toNumber()
