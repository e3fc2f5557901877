import { routes } from '@/framework/navigation/routes'

export const pointsPages = routes({
  code: { path: '/qrcodeView', page: () => import('./PointsQrCodePage.vue'), guarded: true },
  points: { path: '/myPoints', page: () => import('./MyPointsPage.vue'), guarded: true },
  rank: { path: '/pointsRank', page: () => import('./PointsRankPage.vue'), guarded: true },
})

export const openPointsCode = () => pointsPages.code.open()
export const openMyPoints = () => pointsPages.points.open()
export const openPointsRank = () => pointsPages.rank.open()
