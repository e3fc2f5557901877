import { pages } from '@/framework/navigation/pageStack'

/** Lets the user review a merchant's department, for one of the user's orders or for none. Ends with that page. */
export const openEvaluationPublish = (id: string | null, orderId: string | null = null) =>
  pages.open('/commentPublish', { parameters: { id, orderId } })
