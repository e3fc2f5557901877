/** Finer than Date.now(), so that a change and the load after it can be told apart. */
export const now = () => performance.now()

const start = now()

/** When data last changed that pages elsewhere may show. */
export const changedAt = {
  paidPages: start,
  paidLists: start,
  addresses: start,
  messagesRead: start,
  userInfo: start,
  activitiesAndUnions: start,
  groupChats: start,
}

const marker = (what: keyof typeof changedAt) => () => void (changedAt[what] = now())

// Each is called once the server has confirmed the change.
export const markPaidPagesStale = marker('paidPages')
export const markPaidListsStale = marker('paidLists')
export const markAddressesChanged = marker('addresses')
export const markMessagesRead = marker('messagesRead')
export const markUserInfoChanged = marker('userInfo')
export const markActivitiesAndUnionsChanged = marker('activitiesAndUnions')
export const markGroupChatsChanged = marker('groupChats')

export function markPaymentTime() {
  markPaidPagesStale()
  markPaidListsStale()
}

export const paidSince = (time: number) => time < changedAt.paidPages
