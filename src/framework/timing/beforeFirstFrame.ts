import { onMounted } from 'vue'

/**
 * Measures or scrolls a new view right before it is first drawn. In `onMounted`, each view of a page would have the
 * browser lay it all out once more.
 */
export const beforeFirstFrame = (work: () => void) => onMounted(() => requestAnimationFrame(() => work()))
