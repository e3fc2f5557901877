import type { PageQuery } from '@/data/paging'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { reportError } from '@/framework/reportError'
import { BannerListType, fetchBannerList, type Banner } from '@/shared/banners'
import { fetchShopCategoryTree } from '../categories'
import { fetchShopProductPage, recommended, type ListedProduct } from '../products'

export class ShopHomeController extends PagedListController<ListedProduct> {
  protected readonly key = 'id'
  banners: Banner[] = []
  entries: { text: string; image: string; id: string }[] = []

  /** The list of products has its own loading state. */
  protected override async load() {
    void super.load()
    await this.loadHead()
    return true
  }

  /** Retrying an empty list also reloads the head. */
  protected override async beforeLoad() {
    if (this.loadingStatus === QVLoadingStatus.completed && !this.items?.length) void this.loadHead()
    return true
  }

  private loadHead() {
    return Promise.all([this.loadBanners().catch(reportError), this.loadEntries().catch(reportError)])
  }

  private async loadBanners() {
    this.banners = await fetchBannerList(BannerListType.mall)
  }

  private async loadEntries() {
    const categories = await fetchShopCategoryTree()
    this.entries = categories.map(({ categoryName, categoryImg, codeNode }) => ({
      text: categoryName ?? '',
      image: categoryImg ?? '',
      id: codeNode ?? '',
    }))
  }

  protected override query() {
    return recommended
  }

  protected fetchPage(query: PageQuery) {
    return fetchShopProductPage(query)
  }
}
