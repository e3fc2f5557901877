import { formatDate } from '@/data/dates'
import { fetchBookedZones, type NamedZone } from '@/features/booking/list/venueRequests'
import type { Ask } from '@/framework/controllers/BaseController'
import { markFeedChanged } from '@/framework/controllers/dataChanged'
import { backHome } from '@/framework/navigation/backHome'
import { reportError } from '@/framework/reportError'
import { RemoteMediaItem } from '@/media/grids/mediaItems'
import { pickPlace } from '@/media/map/pickPlace'
import { showToast } from '@/framework/overlays/toasts'
import { placeOnMap } from '@/shared/locationInfo'
import { PublishingController } from '@/shared/publishing/PublishingController'
import { findPublished, keepActivityDraft, publishActivity, type WrittenActivity } from '../activityWriting'
import { fetchActivityDraft } from '../drafts/activityDrafts'
import { parsePrice } from '../parsePrice'
import { emptyForm, formJson, formOfDraft } from './ActivityForm'

export class CourseCreateController extends PublishingController {
  protected readonly topicKind = 'activities'
  readonly form = emptyForm()
  bookedVenues: NamedZone[] | null = null

  override get entries() {
    const { media, title, content, form } = this
    return { media, title, content: content.text, ...form }
  }

  private get draftId() {
    return this.page.text('id')
  }

  protected override load(ask: Ask) {
    void this.loadBookedVenues()
    return super.load(ask)
  }

  async loadBookedVenues() {
    this.bookedVenues = (await fetchBookedZones().catch(reportError)) ?? this.bookedVenues ?? []
  }

  protected override async fill() {
    if (!this.draftId) return
    const draft = await fetchActivityDraft(this.draftId)
    this.media = draft.activityImgArr.map((address) => new RemoteMediaItem(address))
    this.title = draft.activityName ?? ''
    this.content.text = draft.activityContent ?? ''
    Object.assign(this.form, formOfDraft(draft))
  }

  get time() {
    const times = [this.form.start, this.form.end].filter((time) => time !== null)
    return times.map((time) => formatDate(time, 'EEE MM.dd HH:mm')).join(' - ')
  }

  get location() {
    const { place, venue } = this.form
    return venue?.name || place?.name || place?.address || ''
  }

  async pickLocation() {
    const place = await pickPlace()
    if (place) Object.assign(this.form, { place: placeOnMap(place, this.form.place), venue: null })
  }

  selectBookedVenue(venue: NamedZone) {
    Object.assign(this.form, { venue, place: null })
  }

  publish() {
    return this.send('publication', async (activity) => {
      await publishActivity(activity, this.draftId)
      this.finish()
    })
  }

  private finish() {
    markFeedChanged()
    showToast('发布成功')
    backHome(this.page)
  }

  saveDraft() {
    return this.send('draft', async (activity) => {
      if (await findPublished(activity)) return this.finish()
      await keepActivityDraft(activity, this.draftId)
      showToast('保存成功')
      this.page.close()
    })
  }

  private async send(what: 'publication' | 'draft', send: (activity: WrittenActivity) => Promise<unknown>) {
    const { form } = this
    if (form.price && parsePrice(form.price) === null) return showToast('请输入金额')
    await this.save(what, (pictures) =>
      send({
        activityContent: this.content.text,
        activityImgArr: pictures.map(({ url }) => url),
        activityName: this.title,
        ...formJson(form),
      }),
    )
  }
}
