import { onMounted, onUnmounted, type Ref } from 'vue'
import { units } from '../views/designUnits'

/** Scrolls the focused field into view when the keyboard has made the page smaller. */
export function useFieldInView(body: Ref<HTMLElement | null>) {
  const show = () => {
    const field = document.activeElement
    const isText = field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement
    if (!isText || !body.value?.contains(field)) return
    // Space for the box or row around the field.
    field.style.scrollMarginBlock = units(28)
    field.scrollIntoView({ block: 'nearest' })
  }
  onMounted(() => addEventListener('resize', show))
  onUnmounted(() => removeEventListener('resize', show))
}
