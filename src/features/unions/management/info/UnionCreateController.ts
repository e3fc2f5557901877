import { FormController, unsavedQuestion } from '@/framework/forms/FormController'
import { EditorPicture, storedPictures } from '@/media/grids/EditorPicture'
import { showMediaSourceSheet } from '@/media/picking/pickMedia'
import { findCommunity } from '@/shared/community/findCommunity'
import { fetchUnionDetail } from '../../unionRequests'
import { RightEntries } from '../rights/RightEntries'
import { foundUnion, updateUnion, type UnionJson } from './saveUnion'

const stored = (url: string | null) => (url ? [EditorPicture.stored(url)] : [])

/** Founds a union, or edits the one that the page was opened with. */
export class UnionCreateController extends FormController {
  readonly entries = {
    name: '',
    description: '',
    /** At most one picture, like `licence`. */
    avatar: [] as EditorPicture[],
    licence: [] as EditorPicture[],
    rights: new RightEntries(),
  }
  protected override readonly exitQuestion = unsavedQuestion
  private communityId: string | null = null

  protected get id(): string | null {
    return this.page.text('id') || null
  }

  protected override async fill() {
    const { entries, id } = this
    if (id === null) {
      this.communityId = await findCommunity()
      return entries.rights.fill([])
    }
    const union = await fetchUnionDetail(id)
    this.communityId = union.communityId
    Object.assign(entries, {
      name: union.name ?? '',
      description: union.description ?? '',
      avatar: stored(union.icon),
      licence: stored(union.licenseImg),
    })
    entries.rights.fill(union.unionsEquityList)
  }

  async pickLicence() {
    const [file] = await showMediaSourceSheet(1, '上传工会执照')
    if (!file) return
    const { licence: former } = this.entries
    const picked = [EditorPicture.picked(file)]
    this.entries.licence = picked
    const isStored = await file.upload().then(
      () => true,
      () => false,
    )
    if (!isStored) this.entries.licence = former
    for (const picture of isStored ? former : picked) picture.discard()
  }

  async save() {
    const { entries } = this
    // Throws if the new licence can't be uploaded, so that the union isn't saved without it.
    await Promise.all(entries.licence.map(({ file }) => file?.upload()))
    await storedPictures(() => [...entries.avatar, ...entries.licence])
    await this.submit(async () => {
      await this.send()
      this.page.close(true)
    })
  }

  protected async send() {
    const { name, description, avatar, licence, rights } = this.entries
    const union: UnionJson = {
      name,
      communityId: this.communityId,
      description,
      icon: avatar[0]?.pictureUrl ?? null,
      licenseImg: licence[0]?.pictureUrl ?? null,
      unionsEquityList: rights.complete,
    }
    const { id } = this
    return id === null ? foundUnion(union) : updateUnion({ ...union, id })
  }

  override onClose() {
    this.entries.licence.forEach((picture) => picture.discard())
  }
}
