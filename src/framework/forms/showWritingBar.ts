import { reactive } from 'vue'
import { getStoredUserId } from '@/data/storedKeys'
import { pages } from '../navigation/pageStack'
import WritingSheet from './WritingSheet.vue'

interface Writing {
  hint: string
  /** Key of the draft, such as the comment that the text replies to. */
  about: string
  send: (text: string) => Promise<unknown>
}

const drafts = new Map<string, { text: string }>()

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
