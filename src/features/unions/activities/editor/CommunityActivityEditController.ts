/*
 * Edits a union's activity in a form and publishes or updates it. Loading turns a stored activity
 * into entries, and the methods for time and place replace parts of them. Saving checks the price,
 * gets the stored pictures, and then builds and sends the request inside submit. The page closes
 * with true only after the request has succeeded.
 */
import { fetchActivityInfo } from '@/features/activities/activityRequests'
import { publishActivity, updateActivity } from '@/features/activities/activityWriting'
import type { PageQuery } from '@/data/paging'
import { formatDate } from '@/data/dates'
import { parseNumber } from '@/data/parsing'
import { FormController } from '@/framework/forms/FormController'
import { storedPictures } from '@/media/grids/EditorPicture'
import { pickPlace } from '@/media/map/pickPlace'
import { showLoading } from '@/framework/overlays/loading'
import { showToast } from '@/framework/overlays/toasts'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { LocationInfo, placeOnMap } from '@/shared/locationInfo'
import { fetchUnionDetail } from '../../unionRequests'
import { fetchFullActivities } from '../unionActivities'
import { emptyEntries, entriesJson, entriesOf } from './activityEntries'
import { pickPeriod } from './pickPeriod'

const ofCommunity = 3

export class CommunityActivityEditController extends FormController {
  entries = emptyEntries()
  protected override readonly exitQuestion = { title: '提示', message: '内容已修改，确定要放弃修改吗？' }

  get isNew() {
    // Tests for the key and not its value, so an empty id still means an existing activity and
    // can't lead to a second one being published.
    return !('id' in this.page.input)
  }

  private get unionsId() {
    return this.page.text('unionsId') || null
  }

  protected override async fill() {
    if (!this.isNew) this.entries = entriesOf(await fetchActivityInfo(this.page.text('id')))
  }

  get time() {
    const { start, end } = this.entries
    return start && end ? [start, end].map((time) => formatDate(time, 'yyyy-MM-dd HH:mm')).join(' - ') : ''
  }

  async pickTime() {
    const period = await pickPeriod(this.entries)
    // Start and end are replaced together. Without a picked period, both keep their values.
    if (period) Object.assign(this.entries, period)
  }

  async pickPlace() {
    const place = await pickPlace()
    if (place) this.entries.place = placeOnMap(place, this.entries.place)
  }

  describePlace(detailAddress: string) {
    // Makes a new place that differs only in its description. A null place is allowed too, since
    // spreading null adds no fields.
    this.entries.place = LocationInfo.make({ ...this.entries.place, detailAddress })
  }

  async save() {
    const { price } = this.entries
    // An empty price is let through, and entriesJson sends it as "0".
    if (price && parseNumber(price) === null) return showToast('请输入金额')
    // The request needs picture URLs, so this must finish before the activity is sent.
    const pictures = await storedPictures(() => this.entries.pictures)
    await this.submit(async () => {
      const endLoading = showLoading(undefined, this.page)
      // The loading indicator ends after a failure too, but the error then skips the closing
      // below, and the entries stay on the page.
      await this.send(pictures.map(({ pictureUrl }) => pictureUrl)).finally(endLoading)
      this.page.close(true)
    })
  }

  /** Returns the union's community, because after a link the current one may be another. */
  private async findCommunity() {
    const union = this.unionsId ? await fetchUnionDetail(this.unionsId) : null
    // An empty community id also falls back to the current community, which `??` would not do.
    return union?.communityId || currentCommunity.id
  }

  private async send(pictures: string[]) {
    const activity = {
      ...entriesJson(this.entries, pictures),
      businessType: ofCommunity,
      unionsId: this.unionsId,
      communityIds: [await this.findCommunity()],
    }
    if (!this.isNew) return updateActivity({ ...activity, id: this.page.text('id') })
    const { unionsId } = this
    // Gives publishActivity a way to page through the union's activities, as full records and not
    // in the short form used by the manager's list.
    const fetchPage = (page: PageQuery) => fetchFullActivities({ ...page, query: { unionsId } })
    return publishActivity(activity, '', { unionsId, fetchPage })
  }
}
