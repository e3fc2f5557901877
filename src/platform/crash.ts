import type { Breadcrumb, ReplayFrameEvent } from '@sentry/browser'
import { hasPhoneService, onPhone, phoneService } from './phone'
import { standIn } from './standIn'

interface CrashOptions {
  dsn: string
  environment: string
  /** Shares of sessions that are recorded, from 0 to 1. */
  replays: { all: number; withError: number }
}

type User = Record<'id' | 'username', string>
interface Reporter {
  captureException(error: unknown): unknown
  setUser(user: User): void
}

const { state: phone, respond } = standIn('crash', { reports: [] as unknown[], user: null as User | null })

/** Until the service has loaded. Tests read the errors in `phone.crash.reports`. */
const keeper: Reporter = {
  captureException: (error) => phone.reports.push(error),
  setUser: (user) => void (phone.user = user),
}
const keeping = new AbortController()

let reporter = keeper

const nativeSide = 'com.vornal846.user/sentry'

export const crash = {
  keepErrors() {
    const { signal } = keeping
    addEventListener('error', ({ error }) => keeper.captureException(error), { signal })
    addEventListener('unhandledrejection', ({ reason }) => keeper.captureException(reason), { signal })
  },
  async start({ dsn, environment, replays }: CrashOptions) {
    if (!dsn) return
    // Reports contain the page's URL, and that of a start link can contain private data.
    history.replaceState(history.state, '', location.pathname)
    const { init, replayIntegration, captureException, setUser } = await import('@sentry/browser')
    init({
      dsn,
      environment,
      integrations: [replayIntegration({ beforeAddRecordingEvent: withoutQuery })],
      replaysSessionSampleRate: replays.all,
      replaysOnErrorSampleRate: replays.withError,
      beforeBreadcrumb: withoutSecrets,
    })
    keeping.abort()
    reporter = { captureException, setUser }
    if (phone.user) setUser(phone.user)
    phone.reports.splice(0).forEach((error) => captureException(error))
  },
  async initSentry(): Promise<unknown> {
    if (!onPhone) return respond('initSentry', true)
    if (!hasPhoneService(nativeSide)) return false
    return phoneService<{ initSentry(): Promise<unknown> }>(nativeSide).initSentry()
  },
  report: (error: unknown) => void reporter.captureException(error),
  setUser: (id: string, username: string) => reporter.setUser({ id, username }),
}

/** Prefix of log lines with invalid data, which can contain names, phone numbers and orders. */
export const privateLine = 'dirty data found: '

/** Query strings can contain tokens. */
export function withoutSecrets(breadcrumb: Breadcrumb): Breadcrumb | null {
  if (breadcrumb.message?.startsWith(privateLine)) return null
  const data = { ...breadcrumb.data }
  for (const key of ['url', 'from', 'to']) {
    if (typeof data[key] === 'string') data[key] = data[key].split('?')[0]
  }
  return { ...breadcrumb, data }
}

/** Replays list the URLs of the page and its pictures. */
export function withoutQuery(event: ReplayFrameEvent) {
  if (event.data.tag === 'performanceSpan')
    event.data.payload.description = event.data.payload.description.split('?')[0]
  return event
}
