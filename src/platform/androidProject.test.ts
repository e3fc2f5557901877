import { readdirSync, readFileSync } from 'node:fs'
import { resolveConfig } from 'vite'
import { expect, test } from 'vitest'
import manifest from '../../android/app/src/main/AndroidManifest.xml?raw'
import { systemSchemes } from '@/framework/navigation/openAppLink'
import { mapAppSchemes } from './mapApps'

const filesIn = (folder: string, type: RegExp) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => type.test(name))
    .map((name) => readFileSync(`${folder}/${name}`, 'utf8'))
const app = filesIn('src', /(?<!\.test)\.(ts|vue)$/).join('\n')
const plugins = filesIn('android/plugins/src', /\.java$/)

const found = (pattern: RegExp, text: string) => [
  ...new Set([...text.matchAll(pattern)].map(([, name]) => name)),
]

test('declares the same plugin operations and events in TypeScript and Java', () => {
  const offered = plugins.flatMap((code) => {
    const [name] = found(/@CapacitorPlugin\(\s*name = "(\w+)"/g, code)
    const operations = found(/@PluginMethod\s+public void (\w+)/g, code)
    const events = found(/notifyListeners\("(\w+)"/g, code).map((event) => `on ${event}`)
    return [...operations, ...events].map((each) => `${name}: ${each}`)
  })
  const asked = [...app.matchAll(/registerPlugin<(\w+)>\('(\w+)'\)/g)].flatMap(([, type, name]) => {
    const [body] = found(new RegExp(`^interface ${type} {\n(.*?)^}`, 'gms'), app)
    const operations = found(/^ {2}(\w+)\(/gm, body).filter(
      // Capacitor adds these to every plugin.
      (operation) => !['addListener', 'checkPermissions', 'requestPermissions'].includes(operation),
    )
    const events = found(/\bevent: '(\w+)'/g, body).map((event) => `on ${event}`)
    return [...operations, ...events].map((each) => `${name}: ${each}`)
  })
  expect(asked.length).toBeGreaterThan(0)
  expect(asked.sort()).toEqual(offered.sort())
})

test('declares exactly the Android permissions that the code uses', () => {
  const code = [app, ...plugins].join('\n')
  const uses: Record<string, RegExp> = {
    INTERNET: /new OkHttpClient/,
    MODIFY_AUDIO_SETTINGS: /getUserMedia/,
    VIBRATE: /navigator\.vibrate/,
    REQUEST_INSTALL_PACKAGES: /package-archive/,
  }
  const needed = [
    ...found(/Manifest\.permission\.(\w+)/g, code),
    ...Object.keys(uses).filter((permission) => uses[permission].test(code)),
  ]
  expect(found(/uses-permission android:name="android\.permission\.(\w+)"/g, manifest).sort()).toEqual(
    needed.sort(),
  )
})

test('declares the schemes of the links that the app receives and opens', () => {
  const [queries, activity] = manifest
    .split('</queries>')
    .map((part) => found(/android:scheme="([^"]+)"/g, part))
  expect(activity).toEqual(['vorneluser', 'https'])
  const opened = [...systemSchemes, ...mapAppSchemes].map((scheme) => scheme.replace(':', ''))
  expect(queries.sort()).toEqual(opened.sort())
})

test('builds for the oldest web view that the version check accepts', async () => {
  const { build } = await resolveConfig({}, 'build')
  const [oldest] = found(/< (\d+)/g, readFileSync('public/webViewVersion.js', 'utf8'))
  expect(build.target).toContain(`chrome${oldest}`)
})
