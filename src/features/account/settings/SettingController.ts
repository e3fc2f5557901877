/*
 * Lets users change their profile, phone number and session from the settings page. The controller
 * keeps no copy of the user but reads the session's current one. Changes to profile fields go
 * through saveProfileField, which sends them and then reloads, while the phone number is changed
 * on a page of its own. Signing out and closing the account both end the session.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { pages } from '@/framework/navigation/pageStack'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { showLoading } from '@/framework/overlays/loading'
import { pickDate } from '@/framework/overlays/pickDate'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import { uploadPicture } from '@/media/picking/uploadPicture'
import { apiPost } from '@/net/apiClient'
import { isJsonMap } from '@/data/json'
import { showErrorToast, showToast } from '@/framework/overlays/toasts'
import { formatDate } from '@/data/dates'
import { isBlank } from '@/data/texts'
import { showUpdateDialog } from '@/features/update/checkForUpdate'
import { fetchVersionInfo } from '@/features/update/versionInfo'
import { userSession } from '@/session/session'
import type { UserInfo } from '@/session/userRecords'
import { fetchUserInfo, updateUserInfo } from '@/session/userRequests'
import TextEditDialog, { type TextEdit } from './TextEditDialog.vue'
import { openPhoneChange } from '@/session/routes'

const closeAccount = () => apiPost('/v2/user/closeAccount', { showLoading: true })

const genders = [
  { label: '男', code: '1' },
  { label: '女', code: '2' },
]

export class SettingController extends BaseController {
  get user() {
    return userSession.currentUser
  }

  /**
   * Once a user is known, a reload or its failure doesn't replace the shown profile with a loading
   * or error state.
   */
  get profileStatus() {
    return this.user.userId ? QVLoadingStatus.completed : this.loadingStatus
  }

  protected override async load() {
    await fetchUserInfo()
  }

  /**
   * `shown` is for fields whose displayed value differs from the sent one. For gender, the code
   * "1" is sent, while the label 男 is passed along for display.
   */
  private async saveProfileField(changes: Partial<UserInfo>, shown = changes) {
    // showLoading runs right away and returns the function that ends it, which `finally` calls on
    // success and failure alike. A failed update skips the reload and rejects to the caller.
    await updateUserInfo(changes, shown).finally(showLoading(null, this.page))
    await this.loadAndMarkCompleted()
  }

  async changeAvatar() {
    const picture = await uploadPicture()
    if (!picture) return
    // The server gets the picture's stored name, while the page needs its URL.
    if (isBlank(picture.imgName)) showToast('请选择头像')
    else await this.saveProfileField({ avatarUrl: picture.imgName }, { avatarUrl: picture.imgUrl })
  }

  async changeBackground() {
    const picture = await uploadPicture()
    if (!picture) return
    // The background is sent as a URL, so here that is what must not be blank.
    if (isBlank(picture.imgUrl)) showErrorToast('上传失败')
    else await this.saveProfileField({ bgdImg: picture.imgUrl })
  }

  private editText(
    edit: Omit<TextEdit, 'save'>,
    missing: string,
    change: (text: string) => Partial<UserInfo>,
  ) {
    // Gives the dialog false for blank text and true once the text is saved. A failed request
    // rejects instead.
    const save = async (text: string) => {
      if (isBlank(text)) showToast(missing)
      else await this.saveProfileField(change(text))
      return !isBlank(text)
    }
    pages.show(TextEditDialog, { ...edit, save })
  }

  editNickName() {
    const edit = { title: '修改昵称', hint: '昵称最多12个字', text: this.user.nickName ?? '', maxLength: 12 }
    this.editText(edit, '请输入昵称', (nickName) => ({ nickName }))
  }

  editIntro() {
    const edit = { title: '修改签名', text: this.user.intro ?? '', maxLength: 99 }
    this.editText(edit, '请输入个性签名', (intro) => ({ intro }))
  }

  async chooseGender() {
    const gender = await showOptionSheet(genders)
    if (gender)
      await this.saveProfileField({ gender: gender.code }, { gender: gender.code, genderName: gender.label })
  }

  async chooseBirthday() {
    // Months count from 0, so the earliest day is 1 January 1900.
    const birthday = await pickDate({ earliest: new Date(1900, 0, 1), latest: new Date() })
    if (birthday) await this.saveProfileField({ birthday: formatDate(birthday) })
  }

  async changePhone() {
    const { isBindMobile, isTruePhone } = this.user
    // Both flags must be exactly 1. A missing one counts as not bound.
    const result = await openPhoneChange(isBindMobile === 1 && isTruePhone === 1)
    // The page may close without a result, so its shape is checked before it is read.
    if (isJsonMap(result) && result.isBinded) await this.loadAndMarkCompleted()
  }

  async checkVersion() {
    const version = await fetchVersionInfo()
    if (version.update) showUpdateDialog(version)
    else showToast('无更新内容')
  }

  async logout() {
    if (await showConfirmDialog('是否退出登录？', { confirmText: '退出' })) userSession.logoutSession()
  }

  async closeAccount() {
    const title = '注销账号将清除此账号上的所有数据，此操作不可撤销。'
    const isSure = await showConfirmDialog(title, { message: '确定要注销当前账户？', confirmText: '注销' })
    if (!isSure) return
    // Calls the request above the class, not this method. If it fails, the lines below are skipped
    // and the user stays signed in.
    await closeAccount()
    showToast('注销成功')
    userSession.logoutSession()
  }
}
