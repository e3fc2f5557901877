import type { MessageHandlers, Routes } from './routes.ts'

export interface Feature {
  routes?: Routes
  messageHandlers?: MessageHandlers
  /** Pages that no button leads to, keyed by their link text: `{ 购物首页: '/shopHome' }`. */
  links?: Record<string, string>
  /** Like `links`, but for pages that a printed code opens. The code is shown beside the link. */
  codes?: Record<string, string>
}
