/*
 * Tracks an element's height including its borders, which is 0 until first measured. The element
 * must exist when the component mounts.
 */
import { onMounted, onUnmounted, ref, type Ref } from 'vue'

export function useHeight(element: Ref<HTMLElement | null>) {
  const height = ref(0)
  const observer = new ResizeObserver(() => (height.value = element.value?.offsetHeight ?? 0))
  onMounted(() => element.value && observer.observe(element.value))
  onUnmounted(() => observer.disconnect())
  return height
}
