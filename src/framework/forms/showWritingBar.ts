import { reactive } from 'vue'
import { getStoredUserId } from '@/data/storedKeys'
import { pages } from '../navigation/pageStack'
import WritingSheet from './WritingSheet.vue'

interface Writing {
  hint: string
  /** What the text belongs to, as the comment that it answers: there it is found again until it has been sent. */
  about: string
  send: (text: string) => Promise<unknown>
}

const drafts = new Map<string, { text: string }>()

/** Lets a short text be written above the keyboard and sends it. What could not be sent stands there the next time. */
export async function showWritingBar({ hint, about, send }: Writing) {
  const key = `${getStoredUserId()} ${about}`
  const draft = drafts.get(key) ?? reactive({ text: '' })
  drafts.set(key, draft)
  if (!(await pages.show(WritingSheet, { hint, draft }, 'sheet').result)) return

  const { text } = draft
  draft.text = ''
  try {
    await send(text)
  } catch (error) {
    draft.text ||= text
    throw error
  }
}
