import { apiGet } from '@/net/apiClient'
import { SimpleUserInfo } from './userRecords'

/** The signed-in user in short. */
export const fetchSimpleUserInfo = () => apiGet('/v2/user/simpleUserInfo', { read: SimpleUserInfo })
