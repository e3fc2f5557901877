import type { MessageHandlers, Routes } from './routes.ts'

export interface Feature {
  routes?: Routes
  messageHandlers?: MessageHandlers
  /**
   * Pages that no button leads to, keyed by their link text: pages of the app (`{ 购物首页: '/shopHome' }`) or
   * web pages (`{ 活动签到: '/api/web/checkIn' }`).
   */
  links?: Record<string, string>
  /** Like `links`, but for pages that a printed code opens. The code is shown beside the link. */
  codes?: Record<string, string>
}
