import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { chat } from '@/platform/chat'
import { ReceiveOption } from '@/platform/chatRecords'
import { autoLoginChat } from '../chatSession'
import { setPrivateDoNotDisturb } from './doNotDisturb'

export class UserChatSettingController extends BaseController {
  doNotDisturb = false

  get account() {
    return this.page.text('conversationID').replace('c2c_', '')
  }

  protected override async load() {
    await autoLoginChat()
    const { code, desc, data } = await chat.getConversation(this.page.text('conversationID'))
    if (code !== 0 || !data) throw new Error(desc)
    this.doNotDisturb = data.recvOpt === ReceiveOption.quiet
  }

  async setDoNotDisturb(isOn: boolean) {
    const option = isOn ? ReceiveOption.quiet : ReceiveOption.normal
    const { code } = await chat.setUserReceiveOption([this.account], option)
    if (code !== 0) return
    this.doNotDisturb = isOn
    setPrivateDoNotDisturb(isOn, this.account).catch(reportError)
  }
}
