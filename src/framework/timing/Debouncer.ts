/** Runs an action once the calls for it have stopped for a while. Its owner cancels it when it closes. */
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
