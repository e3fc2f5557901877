/** For the rows of pages that are still to come. */
export const comingPage = () => import('../page/ComingPage.vue')
