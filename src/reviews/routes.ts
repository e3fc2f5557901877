import { routes } from '@/framework/navigation/routes'

const [list, editor] = routes(
  { path: '/commentList', page: () => import('./EvaluationListPage.vue') },
  { path: '/commentPublish', page: () => import('./ReviewPublishPage.vue') },
)
export const reviewRoutes = [list, editor]

/** What others say of a merchant's department. */
export const openReviews = (id: string | null) => list.open({ id })

/** Lets the user review a merchant's department, for one of the user's orders or for none. Ends with that page. */
export const openEvaluationPublish = (id: string | null, orderId?: string | null) =>
  editor.open(orderId === undefined ? { id } : { id, orderId })
