let current: AbortSignal | undefined

/** The signal of whoever is asking. Like Vue's `inject`, it is known until the asker's first `await`. */
export const currentSignal = () => current

/** Every call that `work` begins before its first `await` ends with the signal; without one none does. */
export function during<T>(signal: AbortSignal | undefined, work: () => T): T {
  const outer = current
  current = signal
  try {
    return work()
  } finally {
    current = outer
  }
}

/** An answer that comes too late never comes: what stands after its `await` doesn't run. */
export const inTime = <T>(signal: AbortSignal, answer: Promise<T>) =>
  new Promise<T>((resolve, reject) => {
    answer.then(
      (value) => signal.aborted || resolve(value),
      (error) => signal.aborted || reject(error),
    )
  })

/** Ends with the signal at the latest. */
export const untilEnd = (signal: AbortSignal, work: Promise<void>) =>
  Promise.race([
    work,
    new Promise<void>((resolve) => signal.addEventListener('abort', () => resolve(), { once: true })),
  ])
