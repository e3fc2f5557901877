// Builds the app and serves it with the stand-in back end, unless it is already running.
import { parseArgs } from 'node:util'
import './setUp.mjs'

const { values } = parseArgs({
  options: { port: { type: 'string', default: '4173' }, host: { type: 'string' } },
  strict: false,
})
const address = `http://localhost:${values.port}/`

const user = await userOfPort()
if (user === 'the app') {
  console.log(`The app is being served already: ${address}\nTo build it again, end that server first.`)
} else if (user) {
  console.error(`Something else uses port ${values.port}. Take another one: npm start -- --port 4200`)
  process.exitCode = 1
} else {
  const { build, preview } = await import('vite')
  await build({ mode: 'dev', logLevel: 'warn' })
  const server = await preview({
    preview: { port: Number(values.port), host: values.host, strictPort: true },
  })
  server.printUrls()
}

async function userOfPort() {
  try {
    const answer = await fetch(`${address}_test/requests?path=none`, { signal: AbortSignal.timeout(5000) })
    return (await answer.text()) === '[]' ? 'the app' : 'something else'
  } catch (error) {
    return error.cause?.code === 'ECONNREFUSED' ? null : 'something else'
  }
}
