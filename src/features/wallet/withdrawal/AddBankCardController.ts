import { BaseController } from '@/framework/controllers/BaseController'
import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { wait } from '@/framework/timing/wait'
import { showToast } from '@/framework/overlays/toasts'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { applyBindBankCard, fetchBankCards } from './bankCards'

export class AddBankCardController extends BaseController {
  cardNo = ''
  name = ''
  identityNo = ''
  phone = ''

  async submit() {
    const { cardNo, name, identityNo, phone } = this
    if (!cardNo) return showToast('请填写卡号')
    if (!name) return showToast('请填写持卡人')
    if (!identityNo) return showToast('请填写身份证号')
    // The server hides the other digits of bound cards.
    const lastDigits = cardNo.trim().slice(-4)
    await sendUnlessThere<unknown>(['bank card', cardNo], {
      send: () => applyBindBankCard({ name, cardNo, phone, identityNo }),
      find: async () => (await fetchBankCards()).find((bound) => bound.cardNo?.endsWith(lastDigits)),
    })
    markUserInfoChanged()
    showToast('添加成功')
    await wait(200)
    this.page.close()
  }
}
