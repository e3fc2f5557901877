/*
 * Hands a payment over to WeChat, a mini program or Alipay, and calls `onPaid` once there is
 * reason to take the order as paid. WeChat and the mini program answer through one shared
 * listener, which a new attempt replaces and `end` removes. The Alipay app answers through a
 * promise, and after a link the user's own answer counts.
 */
import { launchMiniProgram } from '@/framework/navigation/launchMiniProgram'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { wait } from '@/framework/timing/wait'
import { isJsonMap } from '@/data/json'
import { asT, text } from '@/data/records'
import { showToast } from '@/framework/overlays/toasts'
import { shell } from '@/platform/shell'
import { weChat, type WeChatResponse } from '@/platform/weChat'
import { payWithAlipayApp, payWithAlipayLink, payWithWeChatApp } from './paymentChannels'

/**
 * Gives null-like or empty text back after a toast, so callers only have to return.
 */
function preparedText(payInfo: unknown) {
  const prepared = asT(text, payInfo)
  if (!prepared) showToast('支付失败')
  return prepared
}

/** The other app's reply may arrive late, twice or never, so nothing waits for it after the user's return. */
export class OutsidePayment {
  /**
   * Starts as a no-op, so `listen` and `end` can call it before any attempt.
   */
  private stopListening = () => {}

  constructor(
    private readonly cashier: PageRoute,
    private readonly onPaid: () => void,
  ) {}

  end() {
    this.stopListening()
  }

  async inMiniProgram(orderNo: string) {
    // Listening starts before the launch, so a reply that comes during the launch isn't missed.
    this.listen((response) => {
      if (response.kind !== 'miniProgram') return false
      if (response.extMsg === 'success') this.onPaid()
      if (response.extMsg === 'fail') showToast('支付失败')
      return ['success', 'fail'].includes(response.extMsg)
    })
    await launchMiniProgram(`pagesCommon/payTypeAppNew?orderNo=${encodeURIComponent(orderNo)}`)
  }

  async inWeChat(payInfo: unknown) {
    const ours = isJsonMap(payInfo) && payInfo.prepayid
    this.listen((response) => {
      // A reply with another `prepayId` is left alone and the listener stays. One without an id is
      // taken as ours.
      if (response.kind !== 'pay' || (response.prepayId && response.prepayId !== ours)) return false
      if (response.errCode === 0) this.onPaid()
      if (response.errCode === -2) showToast('用户取消支付')
      return true
    })
    await payWithWeChatApp(payInfo)
  }

  /** `handle` returns whether the reply belongs to this attempt. */
  private listen(handle: (response: WeChatResponse) => boolean) {
    this.stopListening()
    this.stopListening = weChat.onResponse((response) => {
      if (handle(response)) this.stopListening()
    })
  }

  async inAlipay(payInfo: unknown) {
    const order = preparedText(payInfo)
    if (!order) return
    // This stays attached after the race below, so a late success still calls `onPaid`.
    const reply = payWithAlipayApp(order).then((isPaid) => isPaid && this.onPaid())
    let stopWatching = () => {}
    const isBack = new Promise<void>((resolve) => {
      stopWatching = shell.onLifecycle((state) => state === 'resumed' && resolve())
    })
    // Whichever comes first ends the attempt, and the lifecycle listener goes even if the payment
    // call fails.
    await Promise.race([reply, isBack]).finally(stopWatching)
  }

  /** Alipay reports no result for links, so the user is asked. */
  async byAlipayLink(payInfo: unknown) {
    const link = preparedText(payInfo)
    if (!link || !(await payWithAlipayLink(link))) return
    await wait(3000)
    // Another dialog may be open, such as the one about leaving.
    if (!this.cashier.isOnTop) return
    if (await showConfirmDialog('是否已支付完成？', { confirmText: '完成' })) this.onPaid()
  }
}
