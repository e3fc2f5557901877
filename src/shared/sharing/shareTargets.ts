import AlbumIcon from '~icons/ri/image-line'
import LinkIcon from '~icons/ri/link'
import MomentsIcon from '~icons/ri/camera-lens-line'
import WeChatIcon from '~icons/ri/wechat-fill'
import type { Component } from 'vue'
import { downloadAndSavePicture } from '@/media/viewer/downloadAndSavePicture'
import { showToast } from '@/framework/overlays/toasts'
import { device } from '@/platform/device'
import { weChat } from '@/platform/weChat'
import { shareThumbnail } from './shareThumbnail'

export interface ShareContent {
  title?: string | null
  /** May contain HTML tags, which are removed. */
  description?: string | null
  link?: string | null
  picture?: string | null
}

export interface ShareTarget {
  label: string
  icon: Component
  look: string
  share(content: ShareContent): Promise<unknown>
}

async function shareByWeChat({ link, title, description }: ShareContent, scene: 'friends' | 'timeline') {
  if (!(await weChat.isInstalled())) return showToast('未安装微信客户端，请安装后重试')
  await weChat.shareWebPage({
    link: link ?? '',
    title: title ?? '',
    description: description?.replace(/<[^>]*>/g, '') ?? '',
    thumbnail: await shareThumbnail(),
    scene,
  })
}

const friends: ShareTarget = {
  label: '微信',
  icon: WeChatIcon,
  look: 'bg-wechat text-white',
  share: (content) => shareByWeChat(content, 'friends'),
}
const moments: ShareTarget = {
  label: '朋友圈',
  icon: MomentsIcon,
  look: 'bg-wechat text-white',
  share: (content) => shareByWeChat(content, 'timeline'),
}
const album: ShareTarget = {
  label: '相册',
  icon: AlbumIcon,
  look: 'bg-panel',
  share: ({ picture }) => downloadAndSavePicture(picture ?? ''),
}
const link: ShareTarget = {
  label: '链接',
  icon: LinkIcon,
  look: 'bg-panel',
  async share({ link }) {
    await device.copyText(link ?? '')
    showToast('已复制')
  },
}

export const targetsFor = async (content: ShareContent) => [
  ...(content.link && (await weChat.isInstalled()) ? [friends, moments] : []),
  ...(content.picture ? [album] : []),
  ...(content.link ? [link] : []),
]
