import { onMounted, onUnmounted, type Ref } from 'vue'
import { units } from '../views/designUnits'

/** The keyboard makes the page lower once it is up. What is being typed into stays in view, clear of the bar above the keyboard. */
export function useFieldInView(body: Ref<HTMLElement | null>) {
  const show = () => {
    const field = document.activeElement
    const isText = field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement
    if (!isText || !body.value?.contains(field)) return
    // With the box or row around it.
    field.style.scrollMarginBlock = units(28)
    field.scrollIntoView({ block: 'nearest' })
  }
  onMounted(() => addEventListener('resize', show))
  onUnmounted(() => removeEventListener('resize', show))
}
