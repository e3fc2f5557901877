import { BaseController } from '@/framework/controllers/BaseController'
import { closeKeyboard } from '@/framework/forms/closeKeyboard'
import { reportError } from '@/framework/reportError'
import { fetchSearchSuggestions, readPostSearchHistory, savePostSearchHistory } from './searchRequests'

export const mediaTypes = [
  { label: '全部', value: '' },
  { label: '视频', value: '1' },
  { label: '图片', value: '0' },
]

export class PostSearchController extends BaseController {
  text = ''
  /** The keyword of the results or suggestions. "" shows the history. */
  keyword = ''
  hasSearched = false
  history = readPostSearchHistory()
  suggestions: string[] = []
  mediaType = mediaTypes[0]

  /** Runs again after a sign-in or sign-out, because each user has their own history. */
  protected override async load() {
    this.history = readPostSearchHistory()
  }

  async suggest(text: string) {
    if (text === this.keyword) return
    this.keyword = text
    this.hasSearched = false
    const request = this.askNewest('suggestions', async () => (text ? fetchSearchSuggestions(text) : []))
    await request.then((titles) => (this.suggestions = titles), reportError)
  }

  submit(keyword: string) {
    if (!keyword.trim()) return
    this.keyword = this.text = keyword
    this.hasSearched = true
    if (!this.history.includes(keyword)) this.changeHistory([keyword, ...this.history])
  }

  pickKeyword(keyword: string) {
    closeKeyboard()
    this.submit(keyword)
  }

  clearHistory() {
    this.changeHistory([])
  }

  private changeHistory(history: string[]) {
    this.history = history
    void savePostSearchHistory(history)
  }

  /** Returns whether the page closes. */
  goBack() {
    if (!this.keyword) return true
    void this.suggest('')
    return false
  }
}
