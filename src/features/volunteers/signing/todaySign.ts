import { apiGet, apiPost } from '@/net/apiClient'
import { VolunteerTodaySign } from '../signRecords'

export type SignKind = 'signIn' | 'signOut'

interface SignBody {
  participationProjectId: string | null
  longitude: number | null
  latitude: number | null
  address: string | null
  inRange: boolean
}

const service = '/v2/volunteer/participation/business'

export const fetchTodaySignInfo = () =>
  apiGet(`${service}/getTodaySignInfo`, { read: VolunteerTodaySign.read })

export const postSign = (kind: SignKind, data: SignBody) => apiPost(`${service}/${kind}`, { data })
