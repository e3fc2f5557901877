import type { Hearers, Routes } from './routes.ts'

/** What a feature adds to the back end. */
export interface Feature {
  routes?: Routes
  hearers?: Hearers
  /**
   * Pages that no button leads to, by what they show: of the app (`{ 购物首页: '/shopHome' }`) or on the web
   * (`{ 活动签到: '/api/web/checkIn' }`).
   */
  links?: Record<string, string>
  /** The same for pages that a printed code leads to: the code stands beside the link. */
  codes?: Record<string, string>
}
