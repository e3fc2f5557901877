/*
 * Reads the short user record without touching the session's currentUser.
 */
import { apiGet } from '@/net/apiClient'
import { SimpleUserInfo } from './userRecords'

export const fetchSimpleUserInfo = () => apiGet('/v2/user/simpleUserInfo', { read: SimpleUserInfo })
