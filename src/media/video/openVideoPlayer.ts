import { pages } from '@/framework/navigation/pageStack'
import { once } from '@/framework/timing/once'

interface Video {
  /** Preferred to `url`, as long as the file exists. */
  localPath?: string | null
  url?: string | null
}

export const openVideoPlayer = once(async (video: Video) => {
  const { default: VideoPlayerPage } = await import('./VideoPlayerPage.vue')
  pages.show(VideoPlayerPage, video, 'slowFade')
})
