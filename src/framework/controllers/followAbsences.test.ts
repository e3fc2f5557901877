import { expect, onTestFinished, test, vi } from 'vitest'
import type { Script } from '@/platform/standIn'
import { BaseController } from './BaseController'
import { followAbsences } from './followAbsences'
import { openController, useTestPages } from './testPages'

useTestPages('/balance')

class Balance extends BaseController {
  updates = 0
  loads = 0

  protected override async load() {
    if (!this.loads++) throw new Error('offline')
  }

  override onPageVisibleAgain() {
    this.updates++
  }
}

interface Phone {
  network: Script & { connections: string[] | null }
  shell: Script
}
const { network, shell } = (globalThis as unknown as { phone: Phone }).phone

test('reloads only a page that has failed to load after a short loss of the network', async () => {
  onTestFinished(followAbsences())
  const { controller } = await openController(Balance, '/balance')
  await expect.poll(() => controller.loadingStatus).toBe('failed')
  for (let loss = 0; loss < 2; loss++) {
    network.emit('connections', ['none'])
    network.emit('connections', ['wifi'])
    await expect.poll(() => controller.loadingStatus).toBe('completed')
  }
  expect([controller.loads, controller.updates]).toEqual([2, 0])
})

test('updates the visible page again if the network returns after a long absence of the app', async () => {
  onTestFinished(followAbsences())
  onTestFinished(() => {
    network.connections = null
    vi.useRealTimers()
  })
  vi.useFakeTimers({ toFake: ['Date'] })
  const { controller } = await openController(Balance, '/balance')
  network.connections = ['none']
  shell.emit('lifecycle', 'paused')
  vi.setSystemTime(Date.now() + 10 * 60_000)
  shell.emit('lifecycle', 'resumed')
  await expect.poll(() => controller.updates).toBe(1)
  await new Promise((resolve) => setTimeout(resolve))
  for (const connection of ['mobile', 'wifi']) network.emit('connections', [connection])
  expect(controller.updates).toBe(2)
})
