import { parseDate } from '@/data/values'
import { apiErrors, ApiRefusal, type ApiFailure } from './apiErrors'

/** Follows what must reach the server once, however often it is tried. */
export class Delivery {
  /** An answer was lost: the server may have it all the same, and whoever tries again looks first. */
  isInDoubt = false

  /** Sends, unless an earlier try has arrived: `find` gives what that has left on the server. */
  async once<Sent, Found>(send: () => Promise<Sent>, find: () => Promise<Found>) {
    return (this.isInDoubt && (await find())) || this.follow(send())
  }

  async follow<T>(call: Promise<T>): Promise<T> {
    try {
      const answer = await call
      this.isInDoubt = false
      return answer
    } catch (error) {
      this.isInDoubt ||= mayHaveArrived(error)
      throw error
    }
  }
}

const mayHaveArrived = (error: unknown) =>
  !(error instanceof ApiRefusal) && (error as ApiFailure).code !== apiErrors.offline.code

/** The clocks of phone and server needn't agree to the second. */
const clockTolerance = 2 * 60 * 1000

/** Whether what the server has may have been sent to it at that time of the phone, or later. */
export const isSince = (createTime: string | null, sentAt: number) =>
  (parseDate(createTime ?? '')?.getTime() ?? 0) > sentAt - clockTolerance
