/*
 * Collects a name, an identity type and a number and registers them as the user's real name. The
 * page closes only after the request has succeeded; if it throws, the page stays open with the
 * input.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import { showToast } from '@/framework/overlays/toasts'
import { setRealName } from '@/features/wallet/realName'

const identityTypes = [
  { label: '身份证', code: '1' },
  { label: '护照', code: '3' },
]

export class MerchantAuthController extends BaseController {
  name = ''
  identityType = identityTypes[0]
  identityNo = ''

  async chooseIdentityType() {
    // Closing the sheet without a choice keeps the current type.
    this.identityType = (await showOptionSheet(identityTypes)) ?? this.identityType
  }

  async submit() {
    const { name, identityNo } = this
    if (!name || name.length > 10) return showToast('请输入姓名')
    if (!identityNo) return showToast('请填写证件号码')
    await setRealName({ name, identityType: this.identityType.code, identityNo })
    this.page.close()
  }

  /** Guests can open the page too, but must not see what the previous user has typed. */
  override onUserLogout() {
    this.page.close()
  }
}
