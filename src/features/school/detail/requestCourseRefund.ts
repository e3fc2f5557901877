import { asT, record, text, whole } from '@/data/records'
import { apiPost } from '@/net/apiClient'

const Reply = record({ code: whole, message: text })

export async function requestCourseRefund(learnId: string) {
  const response = await apiPost('/v2/course/order/userRefund', { data: { id: learnId }, raw: true })
  const { code, message } = asT(Reply, response) ?? Reply.make()
  return { isDone: code === 200, message: message ?? '' }
}
