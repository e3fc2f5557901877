import { markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { apiGet, apiPost } from '@/net/apiClient'

export const fetchRealNameState = () =>
  apiGet('/v1/allinpay/realNameState', { read: (isKnown) => isKnown === true })

export async function setRealName(person: { name: string; identityType: string; identityNo: string }) {
  await apiPost('/v1/allinpay/setRealName', { data: person })
  markUserInfoChanged()
}
