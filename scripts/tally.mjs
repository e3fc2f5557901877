/** Reporter for Vitest and Playwright that sends the results to `test.mjs`. */
export default class Tally {
  // Called by Vitest.
  onTestRunEnd(files) {
    const tests = files.flatMap((file) => [...file.children.allTests()])
    const outcomeOf = (test) => (test.diagnostic()?.flaky ? 'flaky' : test.result().state)
    tell(tests, outcomeOf, (test) => `${test.module.relativeModuleId} › ${test.fullName}`)
  }

  // Called by Playwright.
  onBegin(_, suite) {
    this.suite = suite
  }
  onEnd() {
    const outcomes = { expected: 'passed', unexpected: 'failed' }
    const outcomeOf = (test) => outcomes[test.outcome()] ?? test.outcome()
    tell(this.suite.allTests(), outcomeOf, (test) => test.titlePath().filter(Boolean).join(' › '))
  }
}

function tell(tests, outcomeOf, nameOf) {
  const having = (outcome) => tests.filter((test) => outcomeOf(test) === outcome)
  process.send?.({
    passed: having('passed').length,
    skipped: having('skipped').length,
    flaky: having('flaky').map(nameOf),
    failed: having('failed').map(nameOf),
  })
}
