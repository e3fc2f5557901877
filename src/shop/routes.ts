import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [product] = routes({ path: '/shopProductDetail', page: comingPage })
export const shopRoutes = [product]

export const openProduct = (input: { id: string | null; skuId: string | null; expressType: number | null }) =>
  product.open(input)
