import { comingPage } from '@/framework/navigation/comingPage'
import { routes } from '@/framework/navigation/routes'

const [detail, editor, drafts, own] = routes(
  { path: '/courseDetail', page: comingPage },
  { path: '/courseCreate', page: comingPage },
  { path: '/courseDraft', page: comingPage },
  { path: '/myActivityList', page: comingPage, guarded: true },
)
export const activityRoutes = [detail, editor, drafts, own]

export const openActivity = (id: string | null) => detail.open({ id })
export const openActivityEditor = () => editor.open()
export const openActivityDrafts = () => drafts.open()
export const openOwnActivities = () => own.open({ type: '0' })
