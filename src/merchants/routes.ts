import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [scenic, restaurant] = routes(
  { path: '/scenicDetail', page: comingPage },
  { path: '/restaurantDetail', page: comingPage },
)
export const merchantRoutes = [scenic, restaurant]

export const openScenicSpot = (id: string | null) => scenic.open({ id })
export const openRestaurant = (id: string | null) => restaurant.open({ id })
