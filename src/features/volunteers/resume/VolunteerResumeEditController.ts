import { formatDate, parseDate } from '@/data/dates'
import { isNotBlank, isBlank } from '@/data/texts'
import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { pickDate } from '@/framework/overlays/pickDate'
import { pickDocument } from '@/media/picking/pickDocument'
import { uploadPicture } from '@/media/picking/uploadPicture'
import { Uploader } from '@/media/upload/uploader'
import { showToast } from '@/framework/overlays/toasts'
import { files } from '@/platform/files'
import { fetchVolunteerInfo, saveFirstResume, updateVolunteerInfo, VolunteerInfo } from './resumes'

export class VolunteerResumeEditController extends FormController {
  readonly entries = {
    name: '',
    avatar: null as string | null,
    birthday: null as string | null,
    intro: '',
    experiences: [''],
    annex: null as string | null,
  }
  stored: VolunteerInfo | null = null
  protected override readonly exitQuestion = unsavedQuestion
  private isUploading = false

  /** Loads the saved résumé even if the page was opened for a first one, so that none is lost. */
  protected override async fill() {
    this.stored = await fetchVolunteerInfo()
    if (!this.stored) return
    const { name, avatar, birthday, intro, expList, annex } = this.stored
    const experiences = expList?.length ? [...expList] : ['']
    const texts = { name: name ?? '', intro: intro ?? '' }
    Object.assign(this.entries, { ...texts, avatar, birthday, annex, experiences })
  }

  /** Leaving a new résumé needs a confirmation even if nothing was entered. */
  override get hasChanges() {
    const isUnfinished = this.isFilled && !this.stored?.expList?.length
    return super.hasChanges || isUnfinished || this.isUploading
  }

  pickAvatar() {
    return this.upload(async () => {
      const picture = await uploadPicture('展示您的简历头像')
      if (picture) this.entries.avatar = picture.imgUrl
    })
  }

  async pickBirthday() {
    const start = parseDate(this.entries.birthday ?? '') ?? new Date(1990, 0, 1)
    const birthday = await pickDate({ earliest: new Date(1900, 0, 1), latest: new Date(), start })
    if (birthday) this.entries.birthday = formatDate(birthday)
  }

  async pickAttachment() {
    const picked = await pickDocument(['pdf', 'doc', 'docx'])
    if (!picked) return
    try {
      await this.upload(async () => {
        this.entries.annex = (await Uploader.uploadFile(picked.path)).imgUrl
      })
    } finally {
      files.remove(picked.path)
    }
  }

  private async upload(work: () => Promise<void>) {
    this.isUploading = true
    try {
      await work()
    } finally {
      this.isUploading = false
    }
  }

  async save() {
    const { experiences, ...entries } = this.entries
    const expList = experiences.filter(isNotBlank)
    if (isBlank(entries.name)) return showToast('请填写姓名')
    if (!expList.length) return showToast('请填写志愿者经历')
    await this.submit(async () => {
      await this.send({ ...entries, expList })
      this.page.close('ok')
    })
  }

  private send(changes: Partial<VolunteerInfo>) {
    const resume = VolunteerInfo.make({ ...this.stored, ...changes })
    return this.stored ? updateVolunteerInfo(resume) : saveFirstResume(resume)
  }
}
