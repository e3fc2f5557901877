import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import { onPhone, stopper } from './phone'
import { standIn } from './standIn'

export interface DownloadOptions {
  /** From 0 to 1, if the size is known. */
  onProgress: (share: number) => void
  signal: AbortSignal
}

interface AppPackage {
  /** Returns the path of the package in the app's private storage. */
  download(address: string, fileName: string, options: DownloadOptions): Promise<string>
  /** Rejects a package whose name or signer differs from the app's. */
  install(path: string): Promise<void>
}

export const appPackage: AppPackage = onPhone ? phonePackage() : browserPackage()

function browserPackage(): AppPackage {
  const { state: phone, respond } = standIn('appPackage', { installed: [] as string[] })
  return {
    download: (address, fileName, { onProgress, signal }) =>
      respond('download', async () => {
        const { ok, headers, body } = await fetch(address, { signal })
        if (!ok || !body) throw new Error('The package can’t be loaded')
        const total = Number(headers.get('Content-Length'))
        let received = 0
        for (const reader = body.getReader(); ;) {
          const { done, value } = await reader.read()
          if (done) return `/Download/${fileName}`
          received += value.length
          if (total) onProgress(received / total)
        }
      }),
    install: (path) => respond('install', () => void phone.installed.push(path)),
  }
}

interface NativePackage {
  download(file: { address: string; fileName: string }): Promise<{ path: string }>
  cancelDownload(): Promise<void>
  install(file: { path: string }): Promise<void>
  addListener(
    event: 'progress',
    handler: (progress: { share: number }) => void,
  ): Promise<PluginListenerHandle>
}

function phonePackage(): AppPackage {
  const native = registerPlugin<NativePackage>('AppPackage')
  return {
    async download(address, fileName, { onProgress, signal }) {
      const cancel = () => void native.cancelDownload()
      const stopListening = stopper(native.addListener('progress', ({ share }) => onProgress(share)))
      signal.addEventListener('abort', cancel)
      try {
        return (await native.download({ address, fileName })).path
      } finally {
        stopListening()
        signal.removeEventListener('abort', cancel)
      }
    },
    install: (path) => native.install({ path }),
  }
}
