import type { Breadcrumb } from '@sentry/browser'
import { hasPhoneService, onPhone, phoneService } from './phone'
import { standIn } from './standIn'

interface CrashOptions {
  dsn: string
  environment: string
  /** The shares of all uses, and of the uses with an error, of which a replay is kept. */
  replays: { all: number; withError: number }
}

type User = Record<'id' | 'username', string>
interface Reporter {
  captureException(error: unknown): unknown
  setUser(user: User): void
}

const { state: phone, answer } = standIn('crash', { reports: [] as unknown[], user: null as User | null })

/** Errors are kept for the service, or for whoever looks where there is none. */
const keeper: Reporter = {
  captureException: (error) => phone.reports.push(error),
  setUser: (user) => void (phone.user = user),
}
const keeping = new AbortController()

let reporter = keeper

const nativeSide = 'com.vornal846.user/sentry'

/** Crash reports (Sentry). */
export const crash = {
  /** From now on no error is lost, although the service's own code comes later. */
  keepErrors() {
    const { signal } = keeping
    addEventListener('error', ({ error }) => keeper.captureException(error), { signal })
    addEventListener('unhandledrejection', ({ reason }) => keeper.captureException(reason), { signal })
  },
  async start({ dsn, environment, replays }: CrashOptions) {
    if (!dsn) return
    // The address of a start link would stand in every report, with all that the link holds.
    history.replaceState(history.state, '', location.pathname)
    const { init, replayIntegration, captureException, setUser } = await import('@sentry/browser')
    init({
      dsn,
      environment,
      integrations: [replayIntegration()],
      replaysSessionSampleRate: replays.all,
      replaysOnErrorSampleRate: replays.withError,
      beforeBreadcrumb: withoutSecrets,
    })
    keeping.abort()
    reporter = { captureException, setUser }
    if (phone.user) setUser(phone.user)
    phone.reports.splice(0).forEach((error) => captureException(error))
  },
  /** Starts the reports of the phone's own side, where the build has them. */
  async initSentry(): Promise<unknown> {
    if (!onPhone) return answer('initSentry', true)
    if (!hasPhoneService(nativeSide)) return false
    return phoneService<{ initSentry(): Promise<unknown> }>(nativeSide).initSentry()
  },
  report: (error: unknown) => void reporter.captureException(error),
  setUser: (id: string, username: string) => reporter.setUser({ id, username }),
}

/** Begins a line on data that can't be read, which holds people's names, phone numbers and orders. */
export const privateLine = 'dirty data found: '

/** Queries can hold tokens. */
export function withoutSecrets(breadcrumb: Breadcrumb): Breadcrumb | null {
  if (breadcrumb.message?.startsWith(privateLine)) return null
  const data = { ...breadcrumb.data }
  for (const key of ['url', 'from', 'to']) {
    if (typeof data[key] === 'string') data[key] = data[key].split('?')[0]
  }
  return { ...breadcrumb, data }
}
