import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { apiPost } from '@/net/apiClient'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { showToast } from '@/framework/overlays/toasts'
import { isMobileNumber } from '@/data/phoneNumbers'
import { isBlank } from '@/data/texts'

interface Complaint {
  content: string
  email: string | null
  phone: string
}

const submitComplaint = (complaint: Complaint) =>
  sendUnlessThere(['complaint', complaint], {
    send: () => apiPost('/v1/complaint/save', { data: complaint, showLoading: true }),
    doubt: '没有收到确认，建议可能已经提交',
  })

export class FeedbackController extends FormController {
  readonly entries = { content: '', phone: '', email: '' }
  protected override readonly exitQuestion = unsavedQuestion

  get canSubmit() {
    const { content, phone } = this.entries
    return content.length > 0 && phone.length === 11
  }

  async submitLetter() {
    const { content, phone, email } = this.entries
    if (isBlank(content)) return showToast('请输入您的建议内容')
    if (!isMobileNumber(phone)) return showToast('请输入正确的手机号')
    await this.submit(async () => {
      await submitComplaint({ content, email: email || null, phone })
      showToast('提交成功，感谢您的建议！')
      this.page.close()
    })
  }
}
