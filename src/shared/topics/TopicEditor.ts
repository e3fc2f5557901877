import type { TopicTag } from './topicTags'

/**
 * Edits a text with topics, for the controller of a form. `TopicField` is its field, `TopicChips` offers all topics, and
 * `TopicToolbar` the ones that complete the word at the cursor.
 */
export class TopicEditor {
  text = ''
  isFocused = false
  allTopicTags: TopicTag[] | null = null
  /** Topics chosen from the chips, for the request. Deleting the word in the text doesn't remove its topic. */
  chosenTopicTags: TopicTag[] = []
  topicSuggestions: TopicTag[] = []
  /** The word at the cursor, after its "#", and its position. */
  private fragment = { start: 0, word: '' }
  private field: HTMLTextAreaElement | null = null

  attach(field: HTMLTextAreaElement) {
    this.field = field
  }

  private get cursor() {
    return this.field?.selectionEnd ?? this.text.length
  }

  /** Includes the text that an input method is still composing. */
  private get written() {
    return this.field?.value ?? this.text
  }

  /** Must be called after every input. */
  detectTopicTag() {
    const { written, cursor } = this
    const [, begun] = /#([^#\s]*)$/.exec(written.slice(0, cursor)) ?? []
    if (begun === undefined) return this.forgetSuggestions()
    const [rest = ''] = (begun && /^[^#\s]+(?=[#\s])/.exec(written.slice(cursor))) || []
    const word = begun + rest
    this.fragment = { start: cursor - begun.length, word }
    this.topicSuggestions = (this.allTopicTags ?? []).filter(({ name }) => name?.includes(word))
  }

  private forgetSuggestions() {
    this.topicSuggestions = []
    this.fragment = { start: 0, word: '' }
  }

  applyTopicSuggestion({ name }: TopicTag) {
    const { start, word } = this.fragment
    const isThere = word && this.written.startsWith(word, start)
    if (isThere) this.replace(start, start + word.length, `${name ?? ''} `)
    else this.insertTextAtCursor(`${name ?? ''} `)
    this.forgetSuggestions()
  }

  insertTopicMark() {
    this.insertTextAtCursor(`${this.blankNeededAt(this.cursor)}#`)
    this.field?.focus()
    this.forgetSuggestions()
    this.topicSuggestions = this.allTopicTags ?? []
  }

  chooseTopicTag(tag: TopicTag) {
    const { cursor } = this
    const start = this.written[cursor - 1] === '#' ? cursor - 1 : cursor
    this.replace(start, cursor, `${this.blankNeededAt(start)}#${tag.name ?? ''} `)
    this.chosenTopicTags.push(tag)
    this.forgetSuggestions()
  }

  /** A topic must start the text or follow white space. */
  private blankNeededAt(position: number) {
    return /\S$/.test(this.written.slice(0, position)) ? ' ' : ''
  }

  private insertTextAtCursor(text: string) {
    this.replace(this.cursor, this.cursor, text)
  }

  private replace(start: number, end: number, text: string) {
    this.field?.setRangeText(text, start, end, 'end')
    this.text = this.written
  }

  onFocusChange(isFocused: boolean) {
    this.isFocused = isFocused
    if (!isFocused) this.forgetSuggestions()
  }
}
