/*
 * Builds the details stored in an activity order. `shownOf` is separate so that `renewOrders` can
 * copy just the changeable part again, leaving ids and the number of people as they were booked.
 */
import { timeOf } from '../days.ts'
import { Kind, type Activity, type Session, type Ticket } from './sampleActivities.ts'

/** These change with the activity. */
export const shownOf = (activity: Activity, session: Session) => ({
  activityName: activity.name,
  activityImg: activity.pictures[0],
  holdingTime: timeOf(session),
  sessionName: session.sessionName,
  zoneName: activity.place.name,
  zone: activity.place,
})

/**
 * Public welfare tickets get `enabledRefund` 0, all others 1.
 */
export const ticketDetails = (activity: Activity, session: Session, ticket: Ticket, peoples: number) => ({
  ...shownOf(activity, session),
  activityId: activity.id,
  sessionId: session.sessionId,
  ticketId: ticket.id,
  peoples,
  enabledRefund: activity.kind === Kind.publicWelfare ? 0 : 1,
  businessType: activity.kind,
  communityId: activity.communityId,
  /** Reviews of activities are stored under this shop. */
  shopId: '11',
})
