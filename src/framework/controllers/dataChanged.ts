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
  /** The user has begun to follow somebody. */
  newFollows: start,
  activitiesAndUnions: start,
  /** The user has published something that the server writes a post about. */
  feed: start,
  groupChats: start,
  /** The user has enrolled in a course, reviewed it or been at one of its lessons. */
  courses: start,
  /** Somebody's review of a merchant. */
  reviews: start,
  /** What lies in the cart of the goods shop, and not how many of it. */
  goodsCart: start,
  /** What the property's staff have to do. */
  maintenanceTasks: start,
  /** The network has come for the first time, and with it what could not be loaded before. */
  online: start,
}
export type Marker = keyof typeof changedAt

let tellPageInView = () => {}
export const onDataChanged = (handler: () => void) => void (tellPageInView = handler)

const marker =
  (...markers: Marker[]) =>
  () => {
    for (const marker of markers) changedAt[marker] = now()
    tellPageInView()
  }

// Each is called once the server has confirmed the change. The page in view loads again if it watches the marker,
// every other one when it is seen again.
export const markPaidPagesStale = marker('paidPages')
export const markPaidListsStale = marker('paidLists')
export const markPaymentTime = marker('paidPages', 'paidLists')
export const markAddressesChanged = marker('addresses')
export const markMessagesRead = marker('messagesRead')
export const markUserInfoChanged = marker('userInfo')
export const markNewFollow = marker('newFollows')
export const markActivitiesAndUnionsChanged = marker('activitiesAndUnions')
export const markFeedChanged = marker('feed')
export const markGroupChatsChanged = marker('groupChats')
export const markCoursesChanged = marker('courses')
export const markReviewsChanged = marker('reviews')
export const markGoodsCartChanged = marker('goodsCart')
export const markMaintenanceTasksChanged = marker('maintenanceTasks')
export const markOnline = marker('online')
