/** Drops what comes after the signal: then the promise never settles, and nothing after its `await` runs. */
export const inTime = <T>(signal: AbortSignal, answer: Promise<T>) =>
  new Promise<T>((resolve, reject) => {
    answer.then(
      (value) => signal.aborted || resolve(value),
      (error) => signal.aborted || reject(error),
    )
  })

/** Settles with the signal at the latest. */
export const untilEnd = (signal: AbortSignal, work: Promise<void>) =>
  Promise.race([
    work,
    new Promise<void>((resolve) => signal.addEventListener('abort', () => resolve(), { once: true })),
  ])
