import type { Routes } from '../routes.ts'

export const scanningRoutes: Routes = {
  /** Returns the code if it is a link to the app, otherwise null. */
  'GET /qr/route': ({ query: { content = '' }, origin }) =>
    [`${origin}/`, 'vorneluser://'].some((own) => content.startsWith(own)) ? content : null,
}
