import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import { BannerListType, fetchBannerList, type Banner } from '@/shared/banners'

/** The venues as a tab of their own, with banners above those inside and outside. No screen shows it yet. */
export class SpaceTabController extends BaseController {
  static readonly locationTabs = [
    { tag: 'all', text: '全部', locationType: '' },
    { tag: 'indoors', text: '室内', locationType: '0' },
    { tag: 'Outdoors', text: '室外', locationType: '1' },
  ]
  selectedIndex = 0
  banners: Banner[] = []

  /** The banners of the last time stand there until the new ones have come. */
  protected override async load(ask: Ask) {
    this.banners = await fetchBannerList(BannerListType.zone, 'only')
    this.banners = await ask(() => fetchBannerList(BannerListType.zone, 'keep'))
  }

  refresh() {
    return this.loadAndMarkCompleted()
  }
}
