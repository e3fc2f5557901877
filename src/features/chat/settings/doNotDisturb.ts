import { apiPost } from '@/net/apiClient'

/** Tells the platform, whose notifications then stay away as well. Nobody waits for it. */
const tellPlatform = (end: string) => (isMuted: boolean, targetId: string) =>
  apiPost(`/v1/openim/messageDoNotDisturb/${end}`, { data: { isMuted, targetId } })

export const setGroupDoNotDisturb = tellPlatform('updateOrSaveGroupChat')
export const setPrivateDoNotDisturb = tellPlatform('updateOrSavePrivateChat')
