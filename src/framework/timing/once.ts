import { ref } from 'vue'

/** Wraps an action so that calls are ignored while it is still running. `busy` is true during that time. */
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
