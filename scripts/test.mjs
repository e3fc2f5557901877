// Runs type checks, lint, unit tests, build and flows in parallel. The output ends with the failures.
import { spawn } from 'node:child_process'
import { availableParallelism } from 'node:os'

const workers = (share) => Math.max(1, Math.round(availableParallelism() * share))
const vitest = `vitest run --reporter=dot --reporter=./scripts/tally.mjs --maxWorkers=${workers(0.4)}`
const playwright = `playwright test --reporter=dot,./scripts/tally.mjs --workers=${workers(0.6)}`

/** Lanes run in parallel, the steps of a lane in sequence. */
const lanes = [
  { build: 'vite build --mode dev --logLevel warn', flows: playwright },
  { views: `${vitest} --project views`, 'unit tests': `${vitest} --project node` },
  // Without ESLint's cache, which misses a call whose function has become async in another file.
  { types: 'vue-tsc', lint: 'eslint .', format: 'prettier --check --log-level warn .' },
]

const began = Date.now()
const parts = (await Promise.all(lanes.map(runInTurn))).flat()
const failures = parts.filter(({ hasPassed }) => !hasPassed)
const sum = (outcome) => parts.reduce((count, { tests }) => count + tests[outcome], 0)
const flaky = parts.flatMap(({ tests }) => tests.flaky)
const failed = parts.flatMap(({ tests }) => tests.failed)

list('Passed only when tried again', flaky)
list('Failed', [...failures.map(({ name }) => name), ...failed])
console.log(`\nAll in ${secondsSince(began)}:`)
const skipped = sum('skipped') ? `, ${sum('skipped')} skipped` : ''
console.log(`${sum('passed') + flaky.length} passed, ${failed.length} failed${skipped}`)
process.exitCode = failures.length ? 1 : 0

async function runInTurn(lane) {
  const parts = []
  for (const [name, command] of Object.entries(lane)) {
    parts.push(await run(name, command))
    // The flows need the build.
    if (name === 'build' && !parts[0].hasPassed) break
  }
  return parts
}

function run(name, command) {
  const began = Date.now()
  const [program, ...settings] = command.split(' ')
  const child = spawn(program, settings, {
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    env: { ...process.env, ...(process.stdout.isTTY && { FORCE_COLOR: '1' }) },
  })
  let output = ''
  let tests = { passed: 0, skipped: 0, flaky: [], failed: [] }
  for (const stream of [child.stdout, child.stderr]) {
    stream.setEncoding('utf8').on('data', (text) => (output += text))
  }
  child.on('message', (tally) => (tests = tally))
  return new Promise((resolve) =>
    child.on('close', (code) => {
      const hasPassed = code === 0
      console.log(`${hasPassed ? '✓' : '✗'} ${name} (${secondsSince(began)})`)
      if (!hasPassed) console.log(`${output.trim()}\n`)
      resolve({ name, hasPassed, tests })
    }),
  )
}

function list(title, names) {
  if (names.length) console.log(`\n${title}:\n${names.map((name) => `  ${name}`).join('\n')}`)
}

function secondsSince(time) {
  return `${Math.round((Date.now() - time) / 1000)} s`
}
