import { onMounted } from 'vue'

/**
 * For measuring or scrolling a new view. In `onMounted`, each view would force the browser to lay out the whole page
 * again.
 */
export const beforeFirstFrame = (work: () => void) => onMounted(() => requestAnimationFrame(() => work()))
