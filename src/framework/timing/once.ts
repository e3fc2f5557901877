import { ref } from 'vue'

/** Ignores calls while the action is still running. */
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
