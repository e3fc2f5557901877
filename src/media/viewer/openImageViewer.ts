import { once } from '@/framework/timing/once'
import { pages } from '@/framework/navigation/pageStack'

/** Takes addresses and local paths. */
export const openImageViewer = once(async (pictures: string[], index = 0) => {
  const { default: ImageViewerPage } = await import('./ImageViewerPage.vue')
  pages.show(ImageViewerPage, { pictures, index }, 'slowFade')
})
