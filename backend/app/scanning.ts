/*
 * Returns scanned content that starts with this server's origin or the app's scheme, otherwise
 * null.
 */
import type { Routes } from '../routes.ts'

export const scanningRoutes: Routes = {
  'GET /qr/route': ({ query: { content = '' }, origin }) =>
    [`${origin}/`, 'vorneluser://'].some((own) => content.startsWith(own)) ? content : null,
}
