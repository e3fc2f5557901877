/*
 * Shows a web page with a button for each ticket that can be checked in, and marks the chosen one
 * as used. Both routes draw on usableTickets, so a ticket leaves the page as soon as its status
 * changes.
 */
import { peopleOf } from '../account/people.ts'
import { plain, webPage } from '../app/webPages.ts'
import type { Call, Routes } from '../routes.ts'
import { Kind } from './sampleActivities.ts'
import { allSignUps } from './signUps.ts'

/** Voluntary work has no check-in. */
const usableTickets = ({ world }: Call) =>
  allSignUps(world).filter(
    ({ order: { status, details } }) => status === 2 && details.businessType !== Kind.publicWelfare,
  )

function checkInPage(call: Call) {
  const tickets = usableTickets(call).map(({ order: { orderNo, details }, userId }) => {
    const { nickName } = peopleOf(call.world).get(userId)!
    return `<form method="post" action="/api/web/checkIn?orderNo=${orderNo}">
      <button>${plain(`${nickName}：${details.activityName}（${details.peoples}人）`)}</button>
    </form>`
  })
  return webPage('活动签到', `<p>点一张票，为参加者签到。</p>${tickets.join('')}`)
}

/** Replaces the organiser's scanner. Participants can review an activity after the check-in. */
export const checkInRoutes: Routes = {
  'GET /web/checkIn': checkInPage,
  'POST /web/checkIn': (call) => {
    // Looks among usable tickets only. An unknown order number or a ticket already checked in
    // changes nothing, and the page is shown again.
    const ticket = usableTickets(call).find(({ order }) => order.orderNo === call.query.orderNo)
    // Status 11 no longer passes the filter for 2, so the page rendered next omits this ticket.
    if (ticket) ticket.order.status = 11
    return checkInPage(call)
  },
}
