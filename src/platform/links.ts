/*
 * Passes on links that open the app, and opens links in other apps. A phone does so with
 * Capacitor's plugins, a browser with a simulated phone whose state records what was opened.
 */
import { App } from '@capacitor/app'
import { AppLauncher } from '@capacitor/app-launcher'
import { onPhone, stopper } from './phone'
import { standIn } from './standIn'

interface Links {
  startLink(): Promise<string | null>
  onLink(handler: (link: string) => void): () => void
  canOpen(link: string): Promise<boolean>
  open(link: string): Promise<boolean>
}

export const links: Links = onPhone ? phoneLinks() : browserLinks()

function browserLinks(): Links {
  // `?link=…` in the page's address simulates a start by link. Without it this is null.
  const started = new URLSearchParams(globalThis.location?.search).get('link')
  const {
    state: phone,
    respond,
    on,
  } = standIn('links', { startLink: started, opened: [] as string[] }, ['link'])
  return {
    startLink: () => respond('startLink', () => phone.startLink),
    onLink: (handler) => on('link', handler),
    canOpen: (link) => respond('canOpen', !link.startsWith('app-settings:')),
    open: (link) =>
      respond('open', () => {
        // Records every link, but opens a tab for web addresses only. Others, such as `tel:`, just
        // count as opened, except `app-settings:`, which simulates a link that no app handles.
        phone.opened.push(link)
        if (/^https?:/.test(link)) window.open(link, '_blank', 'noopener')
        return !link.startsWith('app-settings:')
      }),
  }
}

function phoneLinks(): Links {
  return {
    // Capacitor keeps it as an event until the first `onLink`.
    startLink: async () => null,
    onLink: (handler) => stopper(App.addListener('appUrlOpen', ({ url }) => handler(url))),
    canOpen: async (url) => (await AppLauncher.canOpenUrl({ url })).value,
    open: async (url) => (await AppLauncher.openUrl({ url })).completed,
  }
}
