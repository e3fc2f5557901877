import { routes } from '@/framework/navigation/routes'

export const reviewPages = routes({
  list: { path: '/commentList', page: () => import('./EvaluationListPage.vue') },
  editor: { path: '/commentPublish', page: () => import('./ReviewPublishPage.vue') },
})

/** `id` is the merchant's department, here and below. */
export const openReviews = (id: string | null) => reviewPages.list.open({ id })
/** Includes a button to write a review. */
export const openReviewsToWrite = (id: string | null) => reviewPages.list.open({ id, canPublish: '1' })

/** Opens the review editor, for one of the user's orders if `orderId` is set. Resolves when it closes. */
export const openEvaluationPublish = (id: string | null, orderId?: string | null) =>
  reviewPages.editor.open(orderId === undefined ? { id } : { id, orderId })
