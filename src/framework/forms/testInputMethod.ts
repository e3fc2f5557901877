import { cdp } from 'vitest/browser'

/** Types into the focused field as an input method does: first what it is still putting together, then the result. */
export const compose = (text: string) =>
  cdp().send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
export const endComposition = (text: string) => cdp().send('Input.insertText', { text })
