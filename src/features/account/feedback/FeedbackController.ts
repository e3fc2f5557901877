import { BaseController } from '@/framework/controllers/BaseController'
import { apiPost } from '@/net/apiClient'
import { showToast } from '@/net/overlay'
import { isMobileNumber } from '@/data/phoneNumbers'
import { isNullOrEmpty } from '@/data/values'

const submitComplaint = (complaint: { content: string; email: string | null; phone: string }) =>
  apiPost('/v1/complaint/save', { data: complaint, showLoading: true })

/** A letter to the people who run the neighbourhood. */
export class FeedbackController extends BaseController {
  content = ''
  phone = ''
  email = ''

  get canSubmit() {
    return this.content.length > 0 && this.phone.length === 11
  }

  async submit() {
    const { content, phone, email } = this
    if (isNullOrEmpty(content)) return showToast('请输入您的建议内容')
    if (!isMobileNumber(phone)) return showToast('请输入正确的手机号')
    await submitComplaint({ content, email: email || null, phone })
    showToast('提交成功，感谢您的建议！')
    this.page.close()
  }
}
