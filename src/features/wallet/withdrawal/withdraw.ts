import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { fetchWalletLogs, withdrawalsOnly } from '../balanceWallet'
import { transferToBankCard } from './bankCards'

/** The wallet's records don't name the card, so they only prove the last withdrawal. */
let lastCardNo = ''

export const withdraw = (amount: number, bankCardNo: string, walletId: string | null) =>
  sendUnlessThere<unknown>(['withdrawal', amount, bankCardNo], {
    send() {
      lastCardNo = bankCardNo
      return transferToBankCard(amount, bankCardNo)
    },
    async find(isNew) {
      if (bankCardNo !== lastCardNo) return null
      const query = { walletId, ...withdrawalsOnly }
      const { list } = await fetchWalletLogs({ currentPage: 1, numPerPage: 10, query })
      return list.find((record) => Math.abs(Number(record.amount)) === amount && isNew(record.createTime))
    },
    question: `上次提现的￥${amount}可能还在处理`,
    arrived: { title: `上次提现的￥${amount}已提交`, again: '再提一笔' },
  })
