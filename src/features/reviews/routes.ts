import { routes } from '@/framework/navigation/routes'

export const reviewPages = routes({
  list: { path: '/commentList', page: () => import('./EvaluationListPage.vue') },
  editor: { path: '/commentPublish', page: () => import('./ReviewPublishPage.vue') },
})

/** What others say of a merchant's department. */
export const openReviews = (id: string | null) => reviewPages.list.open({ id })
/** There the user can also write a review. */
export const openReviewsToWrite = (id: string | null) => reviewPages.list.open({ id, canPublish: '1' })

/** Lets the user review a merchant's department, for one of the user's orders or for none. Ends with that page. */
export const openEvaluationPublish = (id: string | null, orderId?: string | null) =>
  reviewPages.editor.open(orderId === undefined ? { id } : { id, orderId })
