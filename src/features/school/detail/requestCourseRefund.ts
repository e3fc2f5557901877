import { asT, record, text, whole } from '@/data/records'
import { apiPost } from '@/net/apiClient'

const Reply = record({ code: whole, message: text })

/** Asks for the money back. The server's answer is one for the user, also when it is no. */
export async function requestCourseRefund(learnId: string) {
  const answer = await apiPost('/v2/course/order/userRefund', { data: { id: learnId }, raw: true })
  const { code, message } = asT(Reply, answer) ?? Reply.make()
  return { isDone: code === 200, message: message ?? '' }
}
