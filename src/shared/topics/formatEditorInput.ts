import { showToast } from '@/framework/overlays/toasts'

export interface InputValue {
  text: string
  start: number
  end: number
  composing?: boolean
}

const tagWeightLimit = 30
const tagWeight = (tag: string) => [...tag].reduce((sum, char) => sum + (char > 'ÿ' ? 2 * char.length : 1), 0)

const tagEnd = (rest: string) => /[\s#]|$/.exec(rest)!.index

/** The first backspace selects a topic, the second deletes it. `old` is the value before a composition. */
export function formatEditorInput(old: InputValue, typed: InputValue): InputValue {
  const cursor = typed.end
  if (cursor < 0 || typed.composing) return typed
  if (typed.text.length < old.text.length) {
    const before = old.text.slice(0, cursor + 1)
    if (!/#[^#\s]*$/.test(before)) return typed
    const start = before.lastIndexOf('#')
    const end = Math.max(cursor + 1 + tagEnd(old.text.slice(cursor + 1)), old.end)
    return old.start === start && old.end === end ? typed : { text: old.text, start, end }
  }
  const [, tagStart] = /#([^#\s]+)$/.exec(typed.text.slice(0, cursor)) ?? []
  if (!tagStart) return typed
  const rest = typed.text.slice(cursor)
  if (tagWeight(tagStart + rest.slice(0, tagEnd(rest))) <= tagWeightLimit) return typed
  showToast('话题最多只可输入30个字符')
  return old
}
