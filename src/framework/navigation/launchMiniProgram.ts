import { buildSettings } from '@/data/buildSettings'
import { globalSettings } from '@/data/globalSettings'
import { showToast } from '../overlays/toasts'
import { weChat } from '@/platform/weChat'

export async function launchMiniProgram(path: string) {
  if (await weChat.isInstalled()) {
    return weChat.launchMiniProgram(buildSettings.miniProgramId, path, globalSettings.isProduction ? 0 : 2)
  }
  showToast('未安装微信客户端，请安装后重试')
  return false
}
