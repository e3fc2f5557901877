import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { fetchWalletLogs, withdrawalsOnly } from '../balanceWallet'
import { transferToBankCard } from './bankCards'

export const withdraw = (amount: number, bankCardNo: string, walletId: string | null) =>
  sendUnlessThere<unknown>(['withdrawal', amount, bankCardNo], {
    send: () => transferToBankCard(amount, bankCardNo),
    async find(isNew) {
      const query = { walletId, ...withdrawalsOnly }
      const { list } = await fetchWalletLogs({ currentPage: 1, numPerPage: 10, query })
      return list.find((record) => Math.abs(Number(record.amount)) === amount && isNew(record.createTime))
    },
    question: `上次提现的￥${amount}可能还在处理`,
  })
