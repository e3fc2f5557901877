import { onMounted } from 'vue'

/** In `onMounted`, each view that measures or scrolls would lay out the whole page again. */
export const beforeFirstFrame = (work: () => void) => onMounted(() => requestAnimationFrame(() => work()))
