import type { TopicTag } from './topicTags'

/**
 * A text with topics that is being written, for the controller of a form: its field is a `TopicField`, the topics
 * offered for it stand in `TopicChips`, and those that complete the word at the cursor in a `TopicToolbar`.
 */
export class TopicEditor {
  text = ''
  isFocused = false
  /** All that there are; null until they are known. */
  allTopicTags: TopicTag[] | null = null
  /** Those taken from the chips, for the server; one stays chosen when its word is deleted. */
  chosenTopicTags: TopicTag[] = []
  /** Those that go on as the word at the cursor begins. */
  topicSuggestions: TopicTag[] = []
  /** The word after the "#" before the cursor, and where it stands. */
  private fragment = { start: 0, word: '' }
  private field: HTMLTextAreaElement | null = null

  attach(field: HTMLTextAreaElement) {
    this.field = field
  }

  private get cursor() {
    return this.field?.selectionEnd ?? this.text.length
  }

  /** With what an input method is still putting together. */
  private get written() {
    return this.field?.value ?? this.text
  }

  /** After every change that the user makes. */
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

  /** Completes the word that was being typed, if it still stands there. */
  applyTopicSuggestion({ name }: TopicTag) {
    const { start, word } = this.fragment
    const isThere = word && this.written.startsWith(word, start)
    if (isThere) this.replace(start, start + word.length, `${name ?? ''} `)
    else this.insertTextAtCursor(`${name ?? ''} `)
    this.forgetSuggestions()
  }

  /** Begins a topic at the cursor and offers them all. */
  insertTopicMark() {
    this.insertTextAtCursor(`${this.blankNeededAt(this.cursor)}#`)
    this.field?.focus()
    this.forgetSuggestions()
    this.topicSuggestions = this.allTopicTags ?? []
  }

  /** A lone "#" before the cursor becomes the topic's own. */
  chooseTopicTag(tag: TopicTag) {
    const { cursor } = this
    const start = this.written[cursor - 1] === '#' ? cursor - 1 : cursor
    this.replace(start, cursor, `${this.blankNeededAt(start)}#${tag.name ?? ''} `)
    this.chosenTopicTags.push(tag)
    this.forgetSuggestions()
  }

  /** Only a "#" that follows white space or nothing begins a topic. */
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
