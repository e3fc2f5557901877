import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import { device } from './device'

test('copies text even if the page has no access to the clipboard', async () => {
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('Write permission denied.'))
  show(() => [h('button', { onClick: () => device.copyText('订单 846') }, '复制'), h('input')])
  await page.getByRole('button').click()
  await page.getByRole('textbox').click()
  await userEvent.paste()
  await expect.element(page.getByRole('textbox')).toHaveValue('订单 846')
})
