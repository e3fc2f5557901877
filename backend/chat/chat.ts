/*
 * Gathers the chat routes into one feature: the small ones written here, then those of the service
 * and the group chats, which would win on an equal path.
 */
import type { Feature } from '../feature.ts'
import { signedIn, type Routes } from '../routes.ts'
import { groupChatRoutes } from './groupChats.ts'
import { serviceRoutes } from './service.ts'

/**
 * `void signedIn(call)` just demands a signed-in user: nothing is stored and the answer is empty.
 */
const routes: Routes = {
  'POST /v1/openim/user/getUserSig': (call) => {
    const { userId } = signedIn(call)
    return { userSig: `sig-${userId}-new`, imUserId: userId }
  },
  'POST /v1/openim/messageDoNotDisturb/updateOrSavePrivateChat': (call) => void signedIn(call),
  'POST /v1/openim/messageDoNotDisturb/updateOrSaveGroupChat': (call) => void signedIn(call),
  'POST /v1/openim/report/queryType': () => ['骚扰辱骂', '诈骗', '色情低俗', '广告营销', '冒充他人', '其他'],
  'POST /v1/openim/report/add': (call) => void signedIn(call),
}

export const chat: Feature = {
  routes: { ...routes, ...serviceRoutes, ...groupChatRoutes },
  links: { 创建群聊: '/createGroup', 搜索群聊: '/chat/group/search' },
}
