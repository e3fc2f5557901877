import { expect, test } from 'vitest'
import { toasts } from '@/framework/overlays/testToasts'
import { formatEditorInput } from './formatEditorInput'

const at = (text: string, start: number, end = start) => ({ text, start, end })

test('selects a topic at the first backspace and deletes it at the second', () => {
  const old = at('你好 #春天 来了', 6)
  const selected = formatEditorInput(old, at('你好 #春 来了', 5))
  expect(selected).toEqual(at('你好 #春天 来了', 3, 6))
  expect(formatEditorInput(selected, at('你好  来了', 3))).toEqual(at('你好  来了', 3))
})

test('limits a topic to 15 Chinese characters or 30 others', () => {
  const typed = (tag: string) => formatEditorInput(at('#', 1), at(`#${tag}`, tag.length + 1)).text
  expect(typed('春'.repeat(15))).toHaveLength(16)
  expect(typed('a'.repeat(30))).toHaveLength(31)
  expect(typed('春'.repeat(16))).toBe('#')
  expect(toasts.at(-1)).toBe('话题最多只可输入30个字符')
})
