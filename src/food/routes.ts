import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [takeoutShop, takeoutDish] = routes(
  { path: '/takeOuthome', page: comingPage, guarded: true },
  { path: '/takeOutProductDetail', page: comingPage, guarded: true },
)
export const foodRoutes = [takeoutShop, takeoutDish]

export const openTakeoutShop = (id: string | null) => takeoutShop.open({ id })
export const openTakeoutDish = (input: {
  id: string | null
  shopId: string | null
  menuId: string | null
  menuName: string | null
}) => takeoutDish.open(input)
