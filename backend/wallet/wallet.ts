import { isKnown, neighbours, type User } from '../account/people.ts'
import { newOrder, timeText, type Order } from '../orders/order.ts'
import { pageOf, Raw, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { eachInWorld, type World } from '../world.ts'

interface Purse {
  id: string
  type: number
  amount: number
  records: Movement[]
}

interface Movement {
  type: number
  bizId: string
  [key: string]: string | number
}

interface BankCard {
  id: string
  bankName: string
  /** Partly hidden. */
  cardNo: string
  name: string
  isDef: number
}

interface Wallet {
  /** The first recharge activates it. */
  card: Purse & { cardNo: string }
  charges: Order[]
  /** Income that the user can withdraw. */
  balance: Purse
  bankCards: BankCard[]
  hasContract: boolean
  /** The user's identity is verified, which organisers need. */
  isRealNameKnown: boolean
}

const yuan = (amount: number) => Math.round(amount * 100) / 100

export function move(
  purse: Purse,
  title: string,
  change: number,
  more: { type?: number; bizId?: string; createTime?: string } = {},
) {
  purse.amount = yuan(purse.amount + change)
  purse.records.unshift({
    amount: Math.abs(change),
    bizId: '',
    feeAmount: 0,
    id: `${purse.id}-${purse.records.length + 1}`,
    createTime: timeText(Date.now()),
    realAmount: Math.abs(change),
    remark: '',
    sourceIds: '',
    status: 1,
    title,
    type: change > 0 ? 1 : 3,
    changeAmount: `${change > 0 ? '+' : '-'}${Math.abs(change).toFixed(2)}`,
    walletAmount: purse.amount,
    walletId: purse.id,
    walletType: purse.type,
    ...more,
  })
}

const cardHistory: [title: string, change: number][] = [
  ['充值', 300],
  ['川味小馆堂食', -88],
  ['澄川里社区咖啡馆（滨江路店）手冲咖啡与下午茶双人套餐', -59.9],
  ['羽毛球馆 2 小时', -50],
]
const balanceHistory: [title: string, change: number, more?: { type?: number; bizId?: string }][] = [
  ['活动收款：周末亲子陶艺体验', 152],
  ['订单退款：滨江共享会议室（可容纳三十人，带投影与茶歇区）', 60, { type: 2 }],
  ['活动收款：社区读书会', 36.5],
  ['提现到银行卡', -100, { bizId: 'BALANCEWITHDRAWAL' }],
]

function sampleWallet(userId: string): Wallet {
  const purse = (name: string, type: number): Purse => ({
    id: `${name}${userId}`,
    type,
    amount: 0,
    records: [],
  })
  const wallet = {
    card: { ...purse('card', 2), cardNo: `8460${userId}` },
    charges: [],
    balance: purse('balance', 1),
    bankCards: [],
    hasContract: false,
    isRealNameKnown: userId === '13900000000' || neighbours.some((neighbour) => neighbour.userId === userId),
  }
  if (!isKnown(userId)) return wallet
  for (let daysAgo = 24; daysAgo > 0; daysAgo--) {
    const createTime = timeText(Date.now() - daysAgo * 23 * 60 * 60_000)
    const [cardTitle, cardChange] = cardHistory[daysAgo % 4]
    move(wallet.card, cardTitle, cardChange, { createTime })
    const [title, change, more] = balanceHistory[daysAgo % 4]
    move(wallet.balance, title, change, { createTime, ...more })
  }
  return wallet
}

const ofUser = eachInWorld(sampleWallet)
export const walletOf = (world: World, { userId }: Pick<User, 'userId'>) => ofUser(world, userId)

/** Discounts of the user who pays don't reduce the credit. A refund takes it back. */
export function creditProvider(
  world: World,
  { totalAmount, returns }: Order,
  userId: string,
  kind: '活动' | '商议',
  name: string,
) {
  if (!totalAmount) return
  const { balance } = walletOf(world, { userId })
  move(balance, `${kind}收款：${name}`, totalAmount)
  returns.push(() => move(balance, `${kind}退款：${name}`, -totalAmount))
}

function recordsOf({ records }: Purse, { body }: Call) {
  const { type, bizId } = body.query as { type?: number | string; bizId?: string }
  return records.filter(
    (record) => (!type || record.type === Number(type)) && (!bizId || record.bizId === bizId),
  )
}

const own = (call: Call) => walletOf(call.world, signedIn(call))

function createCharge(call: Call) {
  const { card, charges } = own(call)
  const amount = Number(call.body.chargeAmount)
  if (call.body.cardNo !== card.cardNo) throw new Refusal(500, '充值卡不存在')
  if (!(amount > 0)) throw new Refusal(500, '充值金额不正确')
  const charge = newOrder({
    type: 0,
    totalAmount: amount,
    payAmount: amount,
    onPaid: () => move(card, '充值', amount),
  })
  charges.push(charge)
  return { orderNo: charge.orderNo }
}

const banks: Record<string, string> = { '6222': '中国工商银行', '6217': '中国建设银行', '6225': '招商银行' }

function bindBankCard(call: Call) {
  const { bankCards } = own(call)
  const { name, cardNo } = call.body as Record<string, string>
  const digits = cardNo.replaceAll(' ', '')
  if (!/^\d{16,19}$/.test(digits)) throw new Refusal(500, '银行卡号不正确')
  bankCards.push({
    id: String(bankCards.length + 1),
    bankName: banks[digits.slice(0, 4)] ?? '中国银行',
    cardNo: `${digits.slice(0, 4)} **** **** ${digits.slice(-4)}`,
    name,
    isDef: 0,
  })
}

function withdraw(call: Call) {
  const { balance, bankCards, hasContract } = own(call)
  const amount: number = call.body.amount
  const bankCardNo: string = call.body.bankCardNo
  if (!hasContract) throw new Refusal(500, '请先签约提现协议')
  if (!bankCards.some(({ cardNo }) => cardNo === bankCardNo)) throw new Refusal(500, '银行卡不存在')
  if (!(amount > 0 && amount <= balance.amount)) throw new Refusal(500, '可提现金额不足')
  move(balance, '提现到银行卡', -amount, { bizId: 'BALANCEWITHDRAWAL' })
}

const rights = {
  auths: '餐饮、场馆、活动专享会员价',
  bigPic: '/api/picture/card',
  cardType: 1,
  contactPhone: '020-88880000',
  discount: 9.5,
  firstChargeAmt: 200,
  id: '1',
  intro: '<p>首次充值即可开通会员卡。</p><ul><li>收银台使用会员卡支付享 95 折</li><li>余额长期有效</li></ul>',
  needTips: 0,
  price: 0,
  shopId: '1',
  smallPic: '/api/picture/card',
  state: 1,
  templateName: '澄川里邻里会员卡',
  templateTypeId: '1',
  typeName: '储值卡',
  validYears: 10,
}

const contractPage = (user: string) => `<!doctype html><html lang="zh"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>提现协议</title>
<body style="font: 16px/1.6 sans-serif; padding: 16px">
<h1 style="font-size: 20px">提现协议</h1>
<p>签约后，账户余额可提现到您本人的银行卡。</p>
<button style="width: 100%; padding: 12px; font-size: 16px">同意并签约</button>
<script>
  const button = document.querySelector('button')
  button.onclick = async () => {
    await fetch('/api/allinpay/contract/${user}', { method: 'POST' })
    button.replaceWith('签约成功，请返回')
  }
</script>`

const lastSegment = (path: string) => path.replace(/^.*\//, '').replace(/\W/g, '')

export const walletRoutes: Routes = {
  'GET /v1/card/getChargeCard': (call) => {
    const { cardNo, id, amount } = own(call).card
    return { cardNo, walletId: id, cardBalance: amount, walletVO: { amount } }
  },
  'GET /v2/qrCode/card': (call) => {
    if (call.query.cardNo !== own(call).card.cardNo) throw new Refusal(500, '充值卡不存在')
    return { code: `${call.query.cardNo}${Date.now()}`, status: 1 }
  },
  'POST /v1/card/logs': (call) => pageOf(recordsOf(own(call).card, call), call.body),
  'POST /v1/card/createChargeOrder': createCharge,
  'GET /v1/card/chargeCardRights': () => rights,
  'GET /v1/card/isCharged': (call) => own(call).card.records.length > 0,

  'GET /v2/wallet/info': (call) => {
    const { id, amount } = own(call).balance
    return { id, amount }
  },
  'POST /v2/wallet/logs': (call) => pageOf(recordsOf(own(call).balance, call), call.body),
  'POST /v2/wallet/transfer': withdraw,

  'GET /v1/allinpay/card/list': (call) => own(call).bankCards,
  'GET /v1/allinpay/card/setDef': (call) => {
    for (const card of own(call).bankCards) card.isDef = card.id === call.query.id ? 1 : 0
  },
  'POST /v1/allinpay/applyBindBankCard': bindBankCard,
  'GET /v1/allinpay/signContractState': (call) => own(call).hasContract,
  'POST /v1/allinpay/signAcctProtocol': (call) =>
    `${call.origin}/api/allinpay/contract/${signedIn(call).userId}`,
  'GET /allinpay/contract/*': ({ path }) => new Raw(contractPage(lastSegment(path)), 'text/html'),
  'POST /allinpay/contract/*': ({ world, path }) => {
    walletOf(world, { userId: lastSegment(path) }).hasContract = true
  },
  'GET /v1/allinpay/realNameState': (call) => own(call).isRealNameKnown,
  'POST /v1/allinpay/setRealName': (call) => void (own(call).isRealNameKnown = true),
}
