import { formatDate } from '@/data/values'
import { fetchBookedZones, type NamedZone } from '@/booking/list/venueRequests'
import type { Ask } from '@/framework/controllers/BaseController'
import { closeKeyboard } from '@/framework/forms/closeKeyboard'
import { FormController } from '@/framework/forms/FormController'
import { backHome } from '@/framework/navigation/backHome'
import { reportError } from '@/framework/reportError'
import { uploadPictures } from '@/media/grids/mediaItems'
import { pickPlace } from '@/media/map/pickPlace'
import { showLoading, showToast } from '@/net/overlay'
import { onKeyboardHeight } from '@/platform/keyboard'
import { TopicEditor } from '@/shared/topics/TopicEditor'
import { fetchTopicTags } from '@/shared/topics/topicTags'
import { fetchActivityDraft, saveActivityDraft, updateActivityDraft } from '../drafts/activityDrafts'
import { parsePrice } from '../parsePrice'
import { saveActivity } from '../saveActivity'
import { activityJson, emptyForm, formOfDraft, placeOnMap } from './ActivityForm'

/** Writes a new activity, or goes on with the draft that the page was opened with. */
export class CourseCreateController extends FormController {
  readonly form = emptyForm()
  readonly content = new TopicEditor()
  /** Booked by the user, and so to be had for the activity. */
  venues: NamedZone[] = []
  protected override readonly exitQuestion = {
    title: '确认退出？',
    message: '退出将撤销所有已编辑内容',
    cancelText: '再想想',
  }
  private stopWatchingKeyboard = () => {}

  override get entries() {
    const pictures = this.form.pictures.map((item) => ('url' in item ? item.url : item.filePath))
    return { ...this.form, pictures, content: this.content.text }
  }

  private get draftId() {
    return this.page.text('id')
  }

  override onInit() {
    super.onInit()
    // The back key closes the keyboard, but the field would stay as large as for writing.
    this.stopWatchingKeyboard = onKeyboardHeight((height) => height || closeKeyboard())
  }

  override onClose() {
    this.stopWatchingKeyboard()
  }

  /** Nobody waits for topics and venues. */
  protected override load(ask: Ask) {
    this.loadTopics().catch(reportError)
    this.loadVenues().catch(reportError)
    return super.load(ask)
  }

  private async loadTopics() {
    this.content.allTopicTags = await fetchTopicTags('activities')
  }

  async loadVenues() {
    this.venues = await fetchBookedZones()
  }

  protected override async fill() {
    if (!this.draftId) return
    const draft = await fetchActivityDraft(this.draftId)
    Object.assign(this.form, formOfDraft(draft))
    this.content.text = draft.activityContent ?? ''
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
    return this.send('发布中...', async (body) => {
      await saveActivity(body)
      showToast('发布成功')
      backHome()
    })
  }

  saveDraft() {
    return this.send('保存中...', async (body) => {
      await (this.draftId ? updateActivityDraft : saveActivityDraft)(body)
      showToast('保存成功')
      this.page.close()
    })
  }

  /** Whoever leaves while the pictures are being uploaded sends nothing. */
  private async send(text: string, save: (body: object) => Promise<unknown>) {
    const { form, content, draftId } = this
    if (form.price && parsePrice(form.price) === null) return showToast('请输入金额')
    const endLoading = showLoading(text)
    try {
      const pictures = await uploadPictures(form.pictures)
      const addresses = pictures.map(({ url }) => url)
      await this.submit(() => save(activityJson(form, content.text, addresses, draftId)))
    } finally {
      endLoading()
    }
  }

  /** What the former user has written goes with them. */
  override onUserLogout() {
    this.page.close()
  }
}
