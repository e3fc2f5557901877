import type { GeoPoint } from './coordinates'
import type { MapOptions, MapView, Place, Surroundings } from './map'

type CentreHandler = (centre: GeoPoint) => void

type Message =
  { event: 'frame' | 'regionChanged'; centre: GeoPoint } | { error: string } | { result: unknown }

/** Runs Baidu's script in a sandboxed frame, without access to the app. */
class BaiduFrame {
  readonly element = document.createElement('iframe')
  private readonly isLoaded: Promise<unknown>

  constructor(parent: HTMLElement, key: string) {
    this.element.sandbox.value = 'allow-scripts'
    this.element.src = `/baiduMap.html#${encodeURIComponent(key)}`
    this.isLoaded = new Promise((resolve) => this.element.addEventListener('load', resolve))
    parent.append(this.element)
  }

  async call<T>(operation: string, data: unknown, onEvent?: (event: string, centre: GeoPoint) => void) {
    await this.isLoaded
    const { port1: port, port2: theirs } = new MessageChannel()
    return new Promise<T>((resolve, reject) => {
      port.onmessage = ({ data: message }: MessageEvent<Message>) => {
        if ('event' in message) return onEvent?.(message.event, message.centre)
        if ('error' in message) reject(new Error(message.error))
        else resolve(message.result as T)
        if (!onEvent) port.close()
      }
      // A sandboxed page has an opaque origin, which only '*' matches.
      this.element.contentWindow?.postMessage({ operation, json: JSON.stringify(data) }, '*', [theirs])
    })
  }
}

export async function showBaiduMap(parent: HTMLElement, key: string, options: MapOptions): Promise<MapView> {
  const frame = new BaiduFrame(parent, key)
  frame.element.className = 'absolute inset-0 size-full'
  const handlers: Record<string, Set<CentreHandler>> = { frame: new Set(), regionChanged: new Set() }
  const on = (event: string) => (handler: CentreHandler) => {
    handlers[event].add(handler)
    return () => void handlers[event].delete(handler)
  }
  const emit = (event: string, centre: GeoPoint) => handlers[event].forEach((handler) => handler(centre))
  try {
    await frame.call('openMap', options, emit)
  } catch (error) {
    frame.element.remove()
    throw error
  }
  return {
    async setOptions(options) {
      await frame.call('setOptions', options)
      // The map only reports movements by the user.
      if (options.center) emit('regionChanged', options.center)
      return true
    },
    addMarker: async (point, address) => frame.call('addMarker', { point, ...(await asPng(address)) }),
    onFrame: on('frame'),
    onRegionChanged: on('regionChanged'),
    remove: () => frame.element.remove(),
  }
}

/** The frame can't load the app's pictures, so it gets them as data URLs. */
async function asPng(address: string) {
  const picture = new Image()
  picture.src = address
  await picture.decode()
  const { width, height } = picture
  const canvas = document.createElement('canvas')
  canvas.width = width * devicePixelRatio
  canvas.height = height * devicePixelRatio
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return { image: canvas.toDataURL(), width, height }
}

/** Hidden, because searches need no map. */
let searches: BaiduFrame | undefined

async function search<T>(key: string, operation: string, data: unknown): Promise<T> {
  if (!searches) {
    searches = new BaiduFrame(document.body, key)
    searches.element.hidden = true
  }
  const frame = searches
  try {
    return await frame.call<T>(operation, data)
  } catch (error) {
    // The script may have failed to load. The next search loads it again.
    frame.element.remove()
    if (searches === frame) searches = undefined
    throw error
  }
}

export const baiduSurroundings = (key: string, point: GeoPoint) =>
  search<Surroundings>(key, 'reverseGeocode', point)

export const searchBaidu = (key: string, keyword: string, where: GeoPoint | string) =>
  search<Place[]>(key, 'search', { keyword, where })
