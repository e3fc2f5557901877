import { pages } from '@/framework/navigation/pageStack'
import PublishSuccessPanel from './PublishSuccessPanel.vue'

/** Closing the panel opens the activity's page. */
export const showPublishSuccess = (id: string | null, picture?: string) =>
  void pages.show(PublishSuccessPanel, { id, picture })
