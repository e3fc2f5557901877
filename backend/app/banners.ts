import type { Routes } from '../routes.ts'

export const bannerRoutes: Routes = {
  /** The first banner opens the page with all links. */
  'POST /v1/banner/list': ({ body: { category }, origin }) =>
    [1, 2, 3].map((number) => ({
      id: `${category}${number}`,
      category,
      bannerImg: `/api/picture/1200x480-banner${category}${number}`,
      url: number === 1 ? `${origin}/api/web/links` : null,
    })),
}
