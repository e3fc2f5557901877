import { parseInteger } from '@/data/parsing'
import { fetchZoneNames, type NamedZone } from '@/features/booking/list/venueRequests'
import { FormController } from '@/framework/forms/FormController'
import { reportError } from '@/framework/reportError'
import { EditorPicture, storedPictures } from '@/media/grids/EditorPicture'
import { pickPlace } from '@/media/map/pickPlace'
import { showLoading } from '@/framework/overlays/loading'
import { showToast } from '@/framework/overlays/toasts'
import { LocationInfo } from '@/shared/locationInfo'
import { publishActivity } from '../activityWriting'
import { parsePrice } from '../parsePrice'
import { fetchActivityTemplate, type ActivityTemplate } from './activityTemplate'
import { pickVenue } from './pickVenue'
import { showPublishSuccess } from './showPublishSuccess'
import { Step } from './wizardSteps'

export class PublishWizardController extends FormController {
  readonly entries = {
    pictures: [] as EditorPicture[],
    title: '',
    description: '',
    /** Only one of venue and place is set. */
    venue: null as NamedZone | null,
    place: null as LocationInfo | null,
    start: null as Date | null,
    end: null as Date | null,
    price: '',
    people: '',
  }
  step: number = Step.pictures
  template: ActivityTemplate | null = null
  private venues: NamedZone[] = []
  protected override readonly exitQuestion = {
    title: '确认取消发布？',
    message: '取消发布将会丢弃所有编辑内容',
  }

  get hasTemplates() {
    return this.page.text('type') === 'template'
  }

  /** The back key must not discard the steps by accident. The app bar's button still works. */
  override onInit() {
    this.page.willPop = () => false
    if (this.hasTemplates) this.step = Step.template
  }

  async leave() {
    if (await this.confirmUnsavedExit()) this.page.close()
  }

  protected override async fill() {
    if (this.hasTemplates) this.template = (await fetchActivityTemplate().catch(reportError)) ?? null
  }

  useTemplate({ title, content, contentImage, contentImageUrl }: ActivityTemplate) {
    const names = contentImage?.split(',') ?? []
    const pictures = contentImageUrl.map((url, index) => EditorPicture.stored(url, names[index]))
    const { entries } = this
    Object.assign(entries, { title: title ?? '', description: content ?? '' })
    entries.pictures = [...entries.pictures, ...pictures]
    this.goToStep(Step.pictures)
  }

  isReady(step: number) {
    const { pictures, title, description, price, people } = this.entries
    const ready: Record<number, boolean> = {
      [Step.pictures]: !!pictures.length,
      [Step.texts]: !!title && !!description,
      [Step.placeAndTime]: !this.missingPlaceOrTime,
      [Step.priceAndPeople]: !!price && !!people,
    }
    return ready[step] ?? false
  }

  get location() {
    const { venue, place } = this.entries
    return venue?.name?.trim() || place?.address?.trim() || ''
  }

  private get missingPlaceOrTime() {
    const { start, end } = this.entries
    if (!this.location) return '请选择活动场地'
    if (!start) return '请选择开始时间'
    if (!end) return '请选择结束时间'
    return start < end ? '' : '开始时间不能超过或等于结束时间'
  }

  checkPlaceAndTime() {
    if (this.missingPlaceOrTime) showToast(this.missingPlaceOrTime)
  }

  goToStep(step: number) {
    const before = step - 1
    const mayGo = before < Step.pictures || this.isReady(before)
    if (mayGo) this.step = step
    else if (before === Step.placeAndTime) this.checkPlaceAndTime()
  }

  next() {
    if (this.step === Step.priceAndPeople) return this.submitActivity()
    this.goToStep(this.step + 1)
  }

  async chooseVenue() {
    if (!this.venues.length) this.venues = (await fetchZoneNames().catch(reportError)) ?? []
    if (!this.page.isOpen) return
    const choice = await pickVenue(this.venues, this.entries.venue)
    if (choice === 'search') return this.pickPlaceOnMap()
    if (!choice) return
    Object.assign(this.entries, { venue: choice, place: null })
    this.checkPlaceAndTime()
  }

  private async pickPlaceOnMap() {
    const picked = await pickPlace()
    if (!picked) return
    const { latitude, longitude } = picked.location
    const address = picked.address || picked.name
    const place = LocationInfo.make({ lat: String(latitude), lon: String(longitude), address })
    Object.assign(this.entries, { place, venue: null })
    this.checkPlaceAndTime()
  }

  setTime(time: { start: Date } | { end: Date }) {
    Object.assign(this.entries, time)
    this.checkPlaceAndTime()
  }

  async submitActivity() {
    const { entries } = this
    if (!this.isReady(Step.priceAndPeople)) return
    if (parsePrice(entries.price) === null) return showToast('请输入金额')
    if (parseInteger(entries.people) === null) return showToast('请输入活动人数')
    const pictures = await storedPictures(() => entries.pictures)
    await this.submit(async () => {
      const endLoading = showLoading('发布中...', this.page)
      const names = pictures.map(({ pictureName }) => pictureName ?? '')
      const id = await publishActivity(this.toJson(names)).finally(endLoading)
      if (!this.page.isCovered) return showPublishSuccess(id, pictures[0]?.pictureUrl)
      showToast('发布成功')
      this.page.close()
    })
  }

  private toJson(activityImgArr: string[]) {
    const { title, venue, place, people, price, start, end, description } = this.entries
    return {
      activityName: title,
      // The server expects the string "null" for a place without a venue.
      zoneId: String(venue?.id ?? null),
      zone: place,
      peoples: parseInteger(people),
      price: parsePrice(price),
      startTime: String(start?.getTime()),
      endTime: String(end?.getTime()),
      activityImgArr,
      activityContent: description,
    }
  }

  override onUserLogout() {
    this.page.close()
  }
}
