import { pages } from '@/framework/navigation/pageStack'
import { once } from '@/framework/timing/once'

interface Video {
  /** A file that may not be uploaded yet; it comes first as long as it exists. */
  localPath?: string | null
  url?: string | null
}

/** Plays a video over the current page. */
export const openVideoPlayer = once(async (video: Video) => {
  const { default: VideoPlayerPage } = await import('./VideoPlayerPage.vue')
  pages.show(VideoPlayerPage, video, 'slowFade')
})
