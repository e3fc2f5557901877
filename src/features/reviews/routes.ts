import { routes } from '@/framework/navigation/routes'

export const reviewPages = routes({
  list: { path: '/commentList', page: () => import('./EvaluationListPage.vue') },
  editor: { path: '/commentPublish', page: () => import('./ReviewPublishPage.vue') },
})

/** `id` is the merchant's department, here and below. */
export const openReviews = (id: string | null) => reviewPages.list.open({ id })
export const openReviewsToWrite = (id: string | null) => reviewPages.list.open({ id, canPublish: '1' })

export const openEvaluationPublish = (id: string | null, orderId?: string | null) =>
  reviewPages.editor.open(orderId === undefined ? { id } : { id, orderId })
