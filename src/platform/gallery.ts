/*
 * Downloads pictures from the web and saves them to the gallery. On a phone both use native calls,
 * which carry bytes as base64 text, while a browser uses `fetch` and a download link.
 */
import { CapacitorHttp, registerPlugin } from '@capacitor/core'
import { upgradeInsecureUrl } from './insecureUrls'
import { onPhone } from './phone'
import { standIn } from './standIn'

interface Gallery {
  save(picture: { name: string; type: string; bytes: string }): Promise<void>
}

const native = registerPlugin<Gallery>('Gallery')
const { respond } = standIn('gallery', {})

export async function downloadPicture(address: string): Promise<Blob> {
  if (!/^https?:/.test(address)) throw new Error('only the web has pictures to load')
  const { status, picture } = await (onPhone ? loadOnPhone(address) : loadInBrowser(address))
  // Checks the type too, because a server can answer with status 200 and an HTML page.
  if (status !== 200 || !picture.type.startsWith('image/')) throw new Error(`no picture came, but ${status}`)
  return picture
}

async function loadInBrowser(address: string) {
  const response = await fetch(address)
  return { status: response.status, picture: await response.blob() }
}

/** Uses a native request, because CORS blocks those of the web view. */
async function loadOnPhone(address: string) {
  const { status, headers, data } = await CapacitorHttp.get({
    url: upgradeInsecureUrl(address),
    responseType: 'blob',
  })
  // Servers spell header names differently, such as "Content-Type" and "content-type".
  const type = Object.entries(headers).find(([name]) => name.toLowerCase() === 'content-type')?.[1] ?? ''
  const bytes = Uint8Array.from(atob(data), (char) => char.charCodeAt(0))
  // Drops parameters, so "image/png; charset=utf-8" becomes "image/png".
  return { status, picture: new Blob([bytes], { type: type.replace(/;.*/, '') }) }
}

export async function saveToGallery(picture: Blob) {
  // The ending comes from the type: "image/jpeg" gives "jpeg", and "image/svg+xml" gives "svg".
  const name = `${Date.now()}.${picture.type.replace(/^.*\//, '').replace(/\+.*/, '')}`
  if (onPhone) return native.save({ name, type: picture.type, bytes: await base64Of(picture) })
  return respond('saveToGallery', () => {
    const href = URL.createObjectURL(picture)
    Object.assign(document.createElement('a'), { href, download: name }).click()
    // The download may still read from the URL after the click, so it stays valid for a minute.
    setTimeout(() => URL.revokeObjectURL(href), 60_000)
  })
}

const base64Of = (bytes: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    // Cuts off the data URL's prefix up to the comma. Base64 itself contains no comma.
    reader.onload = () => resolve((reader.result as string).replace(/^.*,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(bytes)
  })
