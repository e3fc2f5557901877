/*
 * Opens WeChat or Alipay with the data the server prepared. Each way first checks that the app is
 * installed and shows a toast if it isn't. Only the Alipay app call returns whether the order was
 * paid.
 */
import { openExternalUrl } from '@/framework/navigation/openAppLink'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { lenient, record, required, text, whole } from '@/data/records'
import { alipay } from '@/platform/alipay'
import { links } from '@/platform/links'
import { NotInThisBuild } from '@/platform/phone'
import { weChat } from '@/platform/weChat'

/**
 * The `timestamp` may also come as text, such as '6' for 6.
 */
const WeChatPayRequest = record({
  appid: required(text),
  partnerid: required(text),
  prepayid: required(text),
  package: required(text),
  noncestr: required(text),
  timestamp: required(lenient(whole)),
  sign: required(text),
})

/** The result arrives in `weChat.onResponse`. */
export async function payWithWeChatApp(payInfo: unknown) {
  if (!(await weChat.isInstalled())) return showToast('未安装微信客户端，请安装后重试')
  try {
    await weChat.pay(WeChatPayRequest.fromJson(payInfo))
  } catch (error) {
    // This error is left to the caller. Others, including unreadable payment data, end in a toast
    // and a report.
    if (error instanceof NotInThisBuild) throw error
    showToast('支付失败')
    reportError(error)
  }
}

async function hasAlipay() {
  const isInstalled = await alipay.isInstalled()
  if (!isInstalled) showToast('未安装支付宝客户端，请安装后重试')
  return isInstalled
}

/**
 * The comparison is strict, so a numeric 9000 counts as unpaid.
 */
export const payWithAlipayApp = async (order: string) =>
  (await hasAlipay()) && (await alipay.pay(order)).resultStatus === '9000'

/** Returns whether Alipay has opened the link, not whether the order was paid. */
export const payWithAlipayLink = async (link: string) =>
  (await hasAlipay()) &&
  openExternalLink(`alipays://platformapi/startapp?appId=20000067&url=${encodeURIComponent(link)}`)

async function openExternalLink(link: string) {
  // The link is opened only if the phone says it can be, and either failure gives the same toast.
  const isOpened = (await links.canOpen(link)) && (await openExternalUrl(link))
  if (!isOpened) showToast('打开链接失败！')
  return isOpened
}
