import { pages } from '@/framework/navigation/pageStack'
import PublishSuccessPanel from './PublishSuccessPanel.vue'

export const showPublishSuccess = (id: string | null, picture?: string) =>
  void pages.show(PublishSuccessPanel, { id, picture })
