/** In fractions of a millisecond: `Date.now()` can be the same for a change and the load after it. */
export const now = () => performance.now()

const start = now()

export const changedAt = {
  /** A payment, or a change of an existing order, such as a refund. */
  paidPages: start,
  /** A payment, or a new order. */
  paidLists: start,
  addresses: start,
  messagesRead: start,
  userInfo: start,
  /** People that the user follows. Unfollowing doesn't count. */
  newFollows: start,
  activitiesAndUnions: start,
  /** The user has published something that appears as a post. */
  feed: start,
  groupChats: start,
  /** The user has enrolled in a course, reviewed it or attended a lesson. */
  courses: start,
  reviews: start,
  /** But not the counts of its goods. */
  goodsCart: start,
  maintenanceTasks: start,
  /** The first connection of an app that was started offline. */
  online: start,
  /** See `followAbsences`. */
  absence: start,
}
export type Marker = keyof typeof changedAt

let notifyVisiblePages = () => {}
export const onDataChanged = (handler: () => void) => void (notifyVisiblePages = handler)

const marker =
  (...markers: Marker[]) =>
  () => {
    for (const marker of markers) changedAt[marker] = now()
    notifyVisiblePages()
  }

// Call these once the server has confirmed a change. Visible pages that watch the marker reload at once,
// others when they become visible.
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
