/*
 * Collects the media, text, topics, links and place of a post, then publishes it, updates an
 * existing post or keeps it as a draft. The page's `id` decides what is loaded first, and `isEdit`
 * tells whether that id belongs to a post or a draft. Entries that `UnfinishedPost` kept on the
 * device are entered after this load, so they replace the loaded ones. Publishing and saving a
 * draft both go through `save`, which hands over the media to send, and `postJson`, which builds
 * the request.
 */
import type { Ask } from '@/framework/controllers/BaseController'
import { backHome } from '@/framework/navigation/backHome'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { pickPlace } from '@/media/map/pickPlace'
import { showToast } from '@/framework/overlays/toasts'
import type { SchoolCourse } from '@/shared/courses/SchoolCourse'
import { PublishingController } from '@/shared/publishing/PublishingController'
import { fetchPostDetail } from '../detail/postRequests'
import { fetchPostDraft } from '../drafts/postDrafts'
import { showPublishedPost } from '../postChanges'
import type { Post } from '../postRecords'
import RelatedActivityPickerSheet from './linking/RelatedActivityPickerSheet.vue'
import RelatedCoursePickerSheet from './linking/RelatedCoursePickerSheet.vue'
import {
  entriesOfDraft,
  entriesOfPost,
  postJson,
  PostPlace,
  type LinkedActivity,
  type PostEntries,
  type PostJson,
} from './postEntries'
import { findPublished, keepPostDraft, publishPost, updatePost } from './postWriting'
import { UnfinishedPost } from './UnfinishedPost'

export class PostPublishController extends PublishingController {
  protected readonly topicKind = 'posts'
  activities: LinkedActivity[] = []
  courses: SchoolCourse[] = []
  place: PostPlace | null = null

  /**
   * Created in `onInit`, because its name is made from the page's arguments.
   */
  private unfinished!: UnfinishedPost

  override get entries() {
    const { media, title, content, activities, courses, place } = this
    return {
      media,
      title,
      content: content.text,
      topics: content.chosenTopicTags,
      activities,
      courses,
      place,
    }
  }

  /** A title or a place alone can be discarded without a question. */
  override get hasChanges() {
    // Also decides whether `UnfinishedPost` keeps a copy. With nothing but a title, a course or a
    // place, the callback in `onInit` returns null and nothing is stored.
    const isBegun = this.content.text || this.media.length || this.activities.length
    return !!isBegun && super.hasChanges
  }

  private get isEdit() {
    return this.page.text('isEdit') === '1'
  }

  /**
   * Empty while editing, because `id` is then the id of a post and must not be sent as that of a
   * draft. `keepPostDraft` creates a new draft for an empty id.
   */
  private get draftId() {
    return this.isEdit ? '' : this.page.text('id')
  }

  override onInit() {
    super.onInit()
    // The prefix separates a post from a draft with the same id: `post 5` and `draft 5`. The
    // entries are read when the callback runs, so the copy has their latest state.
    this.unfinished = new UnfinishedPost(`${this.isEdit ? 'post' : 'draft'} ${this.page.text('id')}`, () =>
      this.hasChanges ? this.entries : null,
    )
  }

  override onClose() {
    super.onClose()
    this.unfinished.forget()
  }

  protected override async load(ask: Ask) {
    const isNew = await super.load(ask)
    const { found } = this.unfinished
    if (isNew !== false && found) this.enter(found)
    return isNew
  }

  protected override async fill() {
    const id = this.page.text('id')
    // Without an id there is nothing to fetch, and the fields keep their initial values.
    if (!id) return
    this.enter(
      this.isEdit ? entriesOfPost(await fetchPostDetail(id)) : entriesOfDraft(await fetchPostDraft(id)),
    )
  }

  /**
   * Text and topics belong to `content`. The remaining keys are assigned by name, so each of them
   * must match a property of this controller.
   */
  private enter({ content, topics, ...entries }: PostEntries) {
    Object.assign(this, entries)
    Object.assign(this.content, { text: content, chosenTopicTags: topics })
  }

  async pickPlace() {
    const place = await pickPlace()
    if (!place) return
    const { name, address, location } = place
    // `PostPlace` holds its coordinates as text, the form in which `placeOf` reads them back.
    const [lat, lon] = [location.latitude, location.longitude].map(String)
    this.place = PostPlace.make({ name, address, lat, lon })
  }

  async pickActivity() {
    const { activities } = this
    const chosen = await showAppBottomSheet<LinkedActivity>(RelatedActivityPickerSheet, {
      linked: activities,
    })
    // A choice replaces the whole array, even if a loaded post came with several activities.
    // Without a choice the links stay as they are.
    if (chosen) this.activities = [chosen]
  }

  async pickCourse() {
    const { courses } = this
    const chosen = await showAppBottomSheet<SchoolCourse>(RelatedCoursePickerSheet, { linked: courses })
    if (chosen) this.courses = [chosen]
  }

  publish() {
    return this.save('publication', async (media) => {
      if (!media.length) return showToast('请选择图片或视频')
      this.finish(await this.send(postJson({ ...this.entries, media })))
    })
  }

  private finish(post: Post | null) {
    // The page may have been closed while the request was running, and then it must not navigate
    // any more. A null `post` means that the response was unreadable, so there is nothing to show
    // in the lists, but the page still goes back.
    if (!this.page.isOpen) return
    if (post) showPublishedPost(post)
    if (this.page.isCovered) showToast('发布成功')
    backHome(this.page)
  }

  private send(post: PostJson) {
    if (this.isEdit) return updatePost({ ...post, id: this.page.text('id') })
    return publishPost(post, this.draftId)
  }

  saveDraft() {
    return this.save('draft', async (media) => {
      const post = postJson({ ...this.entries, media })
      // An earlier attempt to publish may have succeeded without an answer. Without this check, a
      // draft of a post that is already public would be kept.
      const published = await findPublished(post)
      if (published) {
        showToast('发布成功')
        return this.finish(published)
      }
      await keepPostDraft(post, this.draftId)
      showToast('保存成功')
      this.page.close()
    })
  }
}
