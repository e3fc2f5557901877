import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { device } from './device'

test('a text is copied also where a page may not write to the clipboard', async () => {
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('Write permission denied.'))
  document.body.innerHTML = '<button>复制</button><input />'
  page
    .getByRole('button')
    .element()
    .addEventListener('click', () => device.copyText('订单 846'))
  await page.getByRole('button').click()
  await page.getByRole('textbox').click()
  await userEvent.paste()
  await expect.element(page.getByRole('textbox')).toHaveValue('订单 846')
})
