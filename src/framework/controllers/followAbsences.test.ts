import { expect, onTestFinished, test } from 'vitest'
import type { Script } from '@/platform/standIn'
import { BaseController } from './BaseController'
import { followAbsences } from './followAbsences'
import { openController, useTestPages } from './testPages'

useTestPages('/balance')

class Balance extends BaseController {
  updates = 0

  override onPageVisibleAgain() {
    this.updates++
  }
}

test('updates the visible page once the phone is online again', async () => {
  onTestFinished(followAbsences())
  const { network } = (globalThis as unknown as { phone: { network: Script } }).phone
  const { controller } = await openController(Balance, '/balance')
  network.emit('connections', ['none'])
  expect(controller.updates).toBe(0)
  network.emit('connections', ['wifi'])
  expect(controller.updates).toBe(1)
})
