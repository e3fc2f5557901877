import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { BannerListType, fetchBannerList, type Banner } from '@/shared/banners'
import { BizCategory, BizType, fetchCategoryList } from '@/shared/bizCategories'

const all = BizCategory.make({ id: '', name: '全部' })

export class RestaurantListController extends BaseController {
  banners: Banner[] = []
  categories = [all]

  protected override async load() {
    const banners = fetchBannerList(BannerListType.rest).catch((error) => {
      reportError(error)
      return this.banners
    })
    const categories = await fetchCategoryList(BizType.restaurant)
    Object.assign(this, { banners: await banners, categories: [all, ...categories] })
  }
}
