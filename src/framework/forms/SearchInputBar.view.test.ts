import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h } from 'vue'
import { show } from '../views/testViews'
import SearchInputBar from './SearchInputBar.vue'

test('reports changes, the search key and an emptied text', async () => {
  const calls: unknown[] = []
  show(() =>
    h(SearchInputBar, {
      hint: '请输入关键词',
      onChange: (text: string) => calls.push(text),
      onSubmit: (text: string) => calls.push(`? ${text}`),
      onReset: () => calls.push('reset'),
    }),
  )
  const field = page.getByPlaceholder('请输入关键词')
  await field.fill('书店')
  await userEvent.type(field, '{Enter}')
  await field.clear()
  expect(calls).toEqual(['书店', '? 书店', '', 'reset'])
})

test('is a button if it has an `onTap`', async () => {
  const onTap = vi.fn()
  show(() => h(SearchInputBar, { hint: '搜索', onTap }))
  await page.getByRole('button', { name: '搜索' }).click()
  expect(onTap).toHaveBeenCalledTimes(1)
})
