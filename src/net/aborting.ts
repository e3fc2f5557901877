/** Never settles once the signal has fired, so nothing after its `await` runs. */
export const unlessAborted = <T>(signal: AbortSignal, work: Promise<T>) =>
  new Promise<T>((resolve, reject) => {
    work.then(
      (value) => signal.aborted || resolve(value),
      (error) => signal.aborted || reject(error),
    )
  })

export const untilAborted = (signal: AbortSignal, work: Promise<void>) =>
  Promise.race([
    work,
    new Promise<void>((resolve) => signal.addEventListener('abort', () => resolve(), { once: true })),
  ])
