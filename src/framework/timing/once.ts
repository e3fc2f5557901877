import { ref } from 'vue'

/**
 * An action that runs once at a time: calls made while it still runs are ignored. `busy` tells whether it does.
 */
export function once<A extends unknown[]>(action: (...input: A) => unknown) {
  const busy = ref(false)
  async function run(...input: A) {
    if (busy.value) return
    busy.value = true
    try {
      await action(...input)
    } finally {
      busy.value = false
    }
  }
  return Object.assign(run, { busy })
}
