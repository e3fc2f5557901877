/** A reporter for Vitest and Playwright alike: tells `test.mjs`, which has started them, how the tests went. */
export default class Tally {
  // Vitest calls this.
  onTestRunEnd(files) {
    const tests = files.flatMap((file) => [...file.children.allTests()])
    const outcomeOf = (test) => (test.diagnostic()?.flaky ? 'flaky' : test.result().state)
    tell(tests, outcomeOf, (test) => `${test.module.relativeModuleId} › ${test.fullName}`)
  }

  // Playwright calls these.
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
