import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, reactive } from 'vue'
import { compose, endComposition } from '@/framework/forms/testInputMethod'
import { show } from '@/framework/views/testViews'
import TopicChips from './TopicChips.vue'
import { TopicEditor } from './TopicEditor'
import TopicField from './TopicField.vue'
import TopicToolbar from './TopicToolbar.vue'
import { TopicTag } from './topicTags'

const field = page.getByPlaceholder('写点什么')
const button = (name: string) => page.getByRole('button', { name, exact: true })

/** "|" marks the cursor in the text. */
function write(start: string) {
  const editor = reactive(new TopicEditor()) as TopicEditor
  editor.allTopicTags = ['春天', '春游', 'cat'].map((name, index) => TopicTag.make({ id: `${index}`, name }))
  editor.text = start.replace('|', '')
  show(() => [
    h(TopicField, { editor, hint: '写点什么', style: 'height: 100px' }),
    h(TopicChips, { editor }),
    h(TopicToolbar, { editor }),
  ])
  const element = field.element() as HTMLTextAreaElement
  element.focus()
  element.setSelectionRange(start.indexOf('|'), start.indexOf('|'))
  const content = () => {
    const { value, selectionStart, selectionEnd } = element
    const chosen = value.slice(selectionStart, selectionEnd)
    return `${value.slice(0, selectionStart)}|${chosen && `${chosen}|`}${value.slice(selectionEnd)}`
  }
  const suggested = () => editor.topicSuggestions.map(({ name }) => name)
  return { editor, content, suggested }
}

test.each([
  { start: '去 |', typed: '#', offered: ['春天', '春游', 'cat'], choice: 'cat', end: '去 #cat |' },
  { start: '游 #春|', typed: '游', offered: ['春游'], choice: '春游', end: '游 #春游 |' },
  { start: '#c|t\n走', typed: 'a', offered: ['cat'], choice: 'cat', end: '#cat |\n走' },
  { start: '春#|', typed: '春', offered: ['春天', '春游'], choice: '春天', end: '春#春天 |' },
  { start: '#cat|', typed: ' ', offered: [] },
])(
  'suggests $offered after typing "$typed" into "$start"',
  async ({ start, typed, offered, choice, end }) => {
    const { editor, content, suggested } = write(start)
    await userEvent.keyboard(typed)
    expect(suggested()).toEqual(offered)
    if (!choice) return
    await button(`#${choice}`).last().click()
    expect([content(), editor.text, suggested()]).toEqual([end, end!.replace('|', ''), []])
    await expect.element(field).toHaveFocus()
  },
)

test.each([
  { start: '|', tap: '# 话题', end: '#|', offered: 3 },
  { start: '走|', tap: '# 话题', end: '走 #|', offered: 3 },
  { start: '走\n|去', tap: '# 话题', end: '走\n#|去', offered: 3 },
  { start: '走|', tap: '#春天', end: '走 #春天 |', chosen: ['春天'] },
  { start: '走\n|去', tap: '#春天', end: '走\n#春天 |去', chosen: ['春天'] },
  { start: '走 #|', tap: '#春天', end: '走 #春天 |', chosen: ['春天'] },
  { start: '走#|去', tap: '#春天', end: '走 #春天 |去', chosen: ['春天'] },
])(
  'changes "$start" to "$end" after a tap on "$tap"',
  async ({ start, tap, end, offered = 0, chosen = [] }) => {
    const { editor, content, suggested } = write(start)
    await button(tap).click()
    expect([content(), suggested().length]).toEqual([end, offered])
    expect(editor.chosenTopicTags.map(({ name }) => name)).toEqual(chosen)
    // A chosen topic disappears from the row.
    if (chosen.length) await expect.element(button(tap)).not.toBeInTheDocument()
  },
)

const seen = () => document.querySelector('[aria-hidden]')!.textContent!.replace('\u200b', '').trimEnd()

test('shows the text of an input method without interrupting it', async () => {
  const { editor, content, suggested } = write('去 #|')
  await compose('chun')
  await compose('chuntian')
  await expect.poll(seen).toBe('去 #chuntian')
  expect([content(), editor.text, suggested()]).toEqual(['去 #chuntian|', '去 #', []])
  await endComposition('春天')
  expect([content(), editor.text, suggested()]).toEqual(['去 #春天|', '去 #春天', ['春天']])
  await expect.poll(seen).toBe('去 #春天')
})

test('inserts a topic after the composed word and the next word after both', async () => {
  const { editor, content } = write('去 |')
  await compose('wan')
  await button('#春天').click()
  expect(content()).toBe('去 wan #春天 |')
  await expect.poll(seen).toBe('去 wan #春天')
  await compose('ma')
  await expect.poll(seen).toBe('去 wan #春天 ma')
  await endComposition('吗')
  expect([content(), editor.text]).toEqual(['去 wan #春天 吗|', '去 wan #春天 吗'])
})

test('selects and then deletes a topic by backspace, and limits its length', async () => {
  const { editor, content } = write('去 #春天| 玩')
  await userEvent.keyboard('{Backspace}')
  expect(content()).toBe('去 |#春天| 玩')
  await userEvent.keyboard('{Backspace}')
  expect([content(), editor.text]).toEqual(['去 | 玩', '去  玩'])

  await userEvent.keyboard(`#${'a'.repeat(30)}b`)
  expect(editor.text).toBe(`去 #${'a'.repeat(30)} 玩`)
})
