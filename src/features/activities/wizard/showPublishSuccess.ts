import { pages } from '@/framework/navigation/pageStack'
import PublishSuccessPanel from './PublishSuccessPanel.vue'

/** Says that an activity is out, with its first picture. From there its page is all there is to go to. */
export const showPublishSuccess = (id: string | null, picture?: string) =>
  void pages.show(PublishSuccessPanel, { id, picture })
