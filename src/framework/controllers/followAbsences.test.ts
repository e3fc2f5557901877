import { expect, onTestFinished, test } from 'vitest'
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

test('reloads only a page that has failed to load after a short loss of the network', async () => {
  onTestFinished(followAbsences())
  const { network } = (globalThis as unknown as { phone: { network: Script } }).phone
  const { controller } = await openController(Balance, '/balance')
  await expect.poll(() => controller.loadingStatus).toBe('failed')
  for (let loss = 0; loss < 2; loss++) {
    network.emit('connections', ['none'])
    network.emit('connections', ['wifi'])
    await expect.poll(() => controller.loadingStatus).toBe('completed')
  }
  expect([controller.loads, controller.updates]).toEqual([2, 0])
})
