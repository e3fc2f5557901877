import { apiPost } from '@/net/apiClient'

/** The platform sends notifications of its own, so it needs the setting as well. */
const updatePlatform = (end: string) => (isMuted: boolean, targetId: string) =>
  apiPost(`/v1/openim/messageDoNotDisturb/${end}`, { data: { isMuted, targetId } })

export const setGroupDoNotDisturb = updatePlatform('updateOrSaveGroupChat')
export const setPrivateDoNotDisturb = updatePlatform('updateOrSavePrivateChat')
