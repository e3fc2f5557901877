import { list } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import type { FoodPlace } from '../foodPlace'
import { MenuCategory } from '../foodRecords'

export const fetchFoodMenu = ({ shopId, secretKey }: FoodPlace) =>
  apiPost('/v1/food/menu', { data: { shopId }, secretKey, read: list(MenuCategory).read })
