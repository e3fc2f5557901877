import { routes } from '@/framework/navigation/routes'

const [code, points, rank] = routes(
  { path: '/qrcodeView', page: () => import('./PointsQrCodePage.vue'), guarded: true },
  { path: '/myPoints', page: () => import('./MyPointsPage.vue'), guarded: true },
  { path: '/pointsRank', page: () => import('./PointsRankPage.vue'), guarded: true },
)
export const pointsRoutes = [code, points, rank]

export const openPointsCode = () => code.open()
export const openMyPoints = () => points.open()
export const openPointsRank = () => rank.open()
