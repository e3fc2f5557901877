/*
 * Runs the search page: it shows earlier searches and ten recommended products, and opens the
 * product list for the submitted words. The history is read from storage once, when the controller
 * is created, and deletions go through keepHistory so that the shown and the stored list stay
 * equal.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { fetchShopProductPage, recommended, type ListedProduct } from '../products'
import { openProductList } from '../routes'
import { noteSearch, readSearches, storeSearches } from './searchHistory'

const showSearchConfirm = (message: string) => showConfirmDialog('温馨提示', { message })

export class ShopSearchController extends BaseController {
  keyword = ''
  history = readSearches()
  recommended: ListedProduct[] = []

  protected override async load() {
    const page = await fetchShopProductPage({ currentPage: 1, numPerPage: 10, query: recommended })
    this.recommended = page.list
  }

  /**
   * Without an argument, the typed keyword is searched. Blank words still open the list, but
   * noteSearch doesn't store them.
   */
  submit(searchWords = this.keyword) {
    noteSearch(searchWords)
    return openProductList({ searchWords }, { inPlaceOf: this.page })
  }

  async askDeleteHistory(words: string) {
    // The history changes only after the user has confirmed.
    if (await showSearchConfirm('确定要删除该搜索记录么？'))
      this.keepHistory(this.history.filter((other) => other !== words))
  }

  async askClearHistory() {
    if (await showSearchConfirm('确定要清空搜索历史么？')) this.keepHistory([])
  }

  private keepHistory(searches: string[]) {
    this.history = searches
    storeSearches(searches)
  }
}
