import { cdp } from 'vitest/browser'

/** Types into the focused field like an input method: call `compose` for each step, then `endComposition`. */
export const compose = (text: string) =>
  cdp().send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
export const endComposition = (text: string) => cdp().send('Input.insertText', { text })
