import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { BannerListType, fetchBannerList, type Banner } from '@/shared/banners'

/** A tab of the home page. No page uses it yet. */
export class SpaceTabController extends BaseController {
  static readonly locationTabs = [
    { tag: 'all', text: '全部', locationType: '' },
    { tag: 'indoors', text: '室内', locationType: '0' },
    { tag: 'Outdoors', text: '室外', locationType: '1' },
  ]
  selectedIndex = 0
  banners: Banner[] = []

  /** Shows the cached banners until the new ones load. */
  protected override async load(ask: Ask) {
    this.banners = await fetchBannerList(BannerListType.zone, 'only')
    this.banners = await ask(() => fetchBannerList(BannerListType.zone, 'keep'))
  }

  refresh() {
    return this.loadAndMarkCompleted()
  }
}
