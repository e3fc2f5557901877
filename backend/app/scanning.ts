import type { Routes } from '../routes.ts'

export const scanningRoutes: Routes = {
  /** Any code that holds one of our own links leads there. */
  'GET /qr/route': ({ query: { content = '' }, origin }) =>
    [`${origin}/`, 'vorneluser://'].some((own) => content.startsWith(own)) ? content : null,
}
