import { DraftsController } from '@/shared/publishing/drafts/DraftsController'
import { fetchPostDraftPage, removePostDraft, type PostDraft } from './postDrafts'

export class PostDraftsController extends DraftsController<PostDraft> {
  protected readonly fetchPage = fetchPostDraftPage
  protected readonly remove = removePostDraft

  lookOf({ cover, title, content, showTime }: PostDraft) {
    return { cover: cover ?? '', text: title || content, time: showTime }
  }
}
