import Big from 'big.js'
import { asSent, fixFloatError } from '@/data/amounts'
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { openAppLink } from '@/framework/navigation/openAppLink'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { wait } from '@/framework/timing/wait'
import { mayHaveArrived } from '@/net/apiErrors'
import { quietly } from '@/net/requestDefaults'
import { showToast } from '@/framework/overlays/toasts'
import { parseNumber } from '@/data/parsing'
import { fetchWalletInfo, type WalletInfo } from '../balanceWallet'
import BankCardSheet from './BankCardSheet.vue'
import {
  fetchBankCards,
  fetchSignAcctProtocolUrl,
  fetchSignContractState,
  setDefaultBankCard,
  type BankCard,
} from './bankCards'
import { openNewBankCard } from '../routes'
import { withdraw } from './withdraw'

const isSame = (one: BankCard, other: BankCard | null) => one.id === other?.id && one.cardNo === other.cardNo

export class WithdrawController extends BaseController {
  amount = ''
  cards: BankCard[] = []
  chosenCard: BankCard | null = null
  info: WalletInfo | null = null

  isSending = false
  /** A transfer had no response. The typed amount stays from then on, so that the next tap finds that transfer. */
  private isUncertain = false

  get available() {
    return asSent(fixFloatError(this.info?.amount ?? 0, Big.roundDown))
  }

  /** The field cuts larger amounts. */
  get limit() {
    return this.info && !this.isUncertain ? this.available : undefined
  }

  get canSubmit() {
    return !!this.chosenCard && !!this.info && this.number > 0
  }

  private get number() {
    return parseNumber(this.amount) ?? 0
  }

  protected override async load() {
    await Promise.all([this.loadBankCards(), this.loadWalletInfo()])
  }

  protected override watches(): Marker[] {
    return ['userInfo']
  }

  /** The user may have added a card or signed the contract on the page above. */
  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  private async loadBankCards() {
    this.cards = await fetchBankCards()
    const current = this.cards.find((card) => isSame(card, this.chosenCard))
    this.chosenCard = current ?? this.cards.find(({ isDef }) => isDef === 1) ?? null
    if (!this.chosenCard && this.cards.length) this.selectWithdrawBankCard(this.cards[0])
  }

  private async loadWalletInfo() {
    const isFirst = !this.info
    const info = await fetchWalletInfo()
    // The balance may already lack the amount that is being sent.
    if (this.isSending) return
    this.info = info
    if (this.isUncertain) return
    if ((isFirst && !this.amount) || this.number > Number(this.available)) this.amount = this.available
  }

  selectWithdrawBankCard(card: BankCard) {
    this.chosenCard = card
    setDefaultBankCard(card).catch(reportError)
  }

  async onCardButtonTap() {
    if (!this.chosenCard) return void openNewBankCard()
    const { cards, chosenCard } = this
    const choice = await showAppBottomSheet<BankCard | 'new'>(BankCardSheet, { cards, chosenCard })
    if (choice === 'new') void openNewBankCard()
    else if (choice) this.selectWithdrawBankCard(choice)
  }

  async submit() {
    if (!this.canSubmit || !this.page.isOpen) return
    const { number, chosenCard } = this
    const hasContract = await fetchSignContractState()
    // A reload may have reduced the amount. The user must confirm it with another tap.
    if (!this.page.isOpen || this.number !== number) return
    if (!hasContract) return this.askToSignWithdrawContract()
    await this.send(number, chosenCard!)
    return this.finish()
  }

  private async send(amount: number, { cardNo }: BankCard) {
    this.isSending = true
    try {
      await withdraw(amount, cardNo ?? '', this.info!.id)
    } catch (error) {
      this.isUncertain ||= mayHaveArrived(error)
      quietly(() => this.loadWalletInfo()).catch(reportError)
      throw error
    } finally {
      this.isSending = false
    }
  }

  private async finish() {
    showToast('提现申请提交成功')
    await wait(200)
    this.page.close()
  }

  private async askToSignWithdrawContract() {
    if (!(await showConfirmDialog('你还没有签约提现协议', { confirmText: '去签约' }))) return
    const address = await fetchSignAcctProtocolUrl()
    if (this.page.isOpen) await openAppLink(address)
  }
}
