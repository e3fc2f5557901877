/** Runs the last action after `delay` milliseconds without calls. Cancel it when the page closes. */
export class Debouncer {
  private pending?: ReturnType<typeof setTimeout>

  constructor(private readonly delay: number) {}

  run(action: () => unknown) {
    this.cancel()
    this.pending = setTimeout(action, this.delay)
  }

  cancel() {
    clearTimeout(this.pending)
  }
}
