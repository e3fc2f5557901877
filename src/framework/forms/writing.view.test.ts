/*
 * Checks the bar for writing a comment in two ways: opened over a page by `showWritingBar`, whose
 * promise follows the sending, and rendered directly with a model owned by the test. Both use real
 * keys, and the second adds input-method steps.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, ref } from 'vue'
import { pages } from '../navigation/pageStack'
import { show, showOnPage } from '../views/testViews'
import WritingBar from './WritingBar.vue'
import { showWritingBar } from './showWritingBar'
import { compose, endComposition } from './testInputMethod'

/**
 * A locator searches again at each use, so this one serves all bars that open and close below.
 */
const field = page.getByPlaceholder('我来说两句...')

test('keeps an unsent text for the next time, and only for its own subject', async () => {
  showOnPage()
  const send = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(null)
  const write = (about: string) => showWritingBar({ hint: '我来说两句...', about, send })

  // The expectation is attached before the text is sent, so the rejection already has a handler
  // when it comes.
  const first = expect(write('post 1')).rejects.toThrow('offline')
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('真好{Enter}')
  await first
  await expect.element(field).not.toBeInTheDocument()

  const other = write('post 2')
  await expect.element(field).toHaveValue('')
  // Going back closes the bar without sending, and `other` still resolves. Otherwise the next line
  // would wait forever.
  void pages.back()
  await other
  await expect.element(field).not.toBeInTheDocument()

  const second = write('post 1')
  await expect.element(field).toHaveValue('真好')
  await userEvent.keyboard('！{Enter}')
  await second
  expect(send.mock.calls).toEqual([['真好'], ['真好！']])
})

test('sends with the enter key, but not during a composition, and keeps the keyboard open', async () => {
  const text = ref('')
  const onSend = vi.fn(() => (text.value = ''))
  show(() =>
    h(WritingBar, {
      hint: '我来说两句...',
      modelValue: text.value,
      'onUpdate:modelValue': (now: string) => (text.value = now),
      onSend,
    }),
  )
  await field.click()
  // The field is still empty, so this key must send nothing.
  await userEvent.keyboard('{Enter}')
  await compose('nihao')
  // Built by hand to carry `isComposing`, as when Enter confirms a word in the input method.
  const enter = new KeyboardEvent('keydown', { key: 'Enter', isComposing: true, bubbles: true })
  field.element().dispatchEvent(enter)
  expect(onSend).not.toHaveBeenCalled()
  await endComposition('你好')
  // With Shift, Enter adds a line break. Only the last Enter sends, so there is a single call with
  // both lines.
  await userEvent.keyboard('{Shift>}{Enter}{/Shift}啊{Enter}')
  expect(onSend.mock.calls).toEqual([['你好\n啊']])
  await expect.element(field).toHaveFocus()
  await expect.element(field).toHaveValue('')
})
