/*
 * Sends posts and drafts so that a lost response doesn't lead to duplicates. A `Findable` pairs
 * the contents of a post with a search for them among the newest ones on the server, and
 * `sendUnlessThere` and `findUnanswered` work with this pair. `publishPost` also takes care of the
 * draft the post came from.
 */
import { isSameJson } from '@/data/decodeJson'
import { pagingQueryJson } from '@/data/paging'
import { findUnanswered, sendUnlessThere, type Findable } from '@/framework/sendUnlessThere'
import { reportError } from '@/framework/reportError'
import { storedNames } from '@/media/upload/storedNames'
import { apiPost } from '@/net/apiClient'
import { recreateIfGone } from '@/net/whenGone'
import {
  createPostDraft,
  fetchPostDraftPage,
  removePostDraft,
  updatePostDraft,
  type PostDraft,
} from '../drafts/postDrafts'
import { fetchFeedPage } from '../lists/feedRequests'
import { Post } from '../postRecords'
import { entriesOfDraft, entriesOfPost, postJson, type PostJson } from './postEntries'

/** An unreadable response is no failure, because the server has saved the post. */
function readSaved(json: unknown): Post | null {
  try {
    return Post.read(json)
  } catch (error) {
    reportError(error)
    return null
  }
}

const savePost = (post: PostJson & { draftId?: string }) =>
  apiPost('/v2/feed/status/save', { data: post, read: readSaved })
/**
 * Names the post by its id, so a repeated request writes the same contents once more. `savePost`
 * has no id and isn't marked as repeatable.
 */
export const updatePost = (post: PostJson & { id: string }) =>
  apiPost('/v2/feed/status/update', { data: post, read: readSaved, repeatable: true })

/**
 * The searches below see the first ten rows. A post further down isn't found.
 */
const newest = pagingQueryJson({ page: 1, pageSize: 10 })

/**
 * Reduces a post to what is compared. Absent fields become empty texts, so a post without topics
 * equals one whose `topicId` is missing. The cover and the coordinates aren't compared.
 */
const contentOf = ({ medias, title, content, topicId, tids, cids, zone }: PostJson) => [
  storedNames(medias),
  title,
  content,
  topicId || '',
  tids || '',
  cids || '',
  zone?.name ?? '',
  zone?.address ?? '',
]
/**
 * `entriesOfDraft` returns no courses, so a post with a course would never match its own draft if
 * `cids` were compared.
 */
const draftContentOf = (post: PostJson) => contentOf({ ...post, cids: '' })

function publicationOf(post: PostJson): Findable<Post> {
  const content = contentOf(post)
  return {
    what: ['post', content],
    // Equal contents aren't enough, since the user may have published the same before. `isNew`
    // judges the creation time too.
    find: async (isNew) =>
      (await fetchFeedPage('own', newest)).list.find(
        (own) => isNew(own.createTime) && isSameJson(contentOf(postJson(entriesOfPost(own))), content),
      ),
  }
}

function draftOf(post: PostJson): Findable<PostDraft> {
  const content = draftContentOf(post)
  return {
    what: ['post draft', content],
    // Unlike the search for a post, this one ignores the time: a draft with the same contents
    // matches whatever its age.
    find: async () =>
      (await fetchPostDraftPage(newest)).list.find((own) =>
        isSameJson(draftContentOf(postJson(entriesOfDraft(own))), content),
      ),
  }
}

/** The server deletes a draft when it is published. */
export async function publishPost(post: PostJson, draft: string) {
  // Without a known draft, one may still exist whose creation got no answer. It is looked up by
  // its contents, so that its id can go along with the post.
  const draftId = draft || (await findUnanswered(draftOf(post)))?.id
  const { what, find } = publicationOf(post)
  return sendUnlessThere(what, {
    send: () => savePost({ ...post, ...(draftId && { draftId }) }),
    async find(isNew, ask) {
      // If removing the draft fails, the error is reported and the post still counts as found.
      const own = await find(isNew, ask)
      // The post was found instead of sent, so the server may still have the draft.
      if (own && draftId) await ask(() => removePostDraft(draftId)).catch(reportError)
      return own
    },
  })
}

/** Finds the post if it was published but the response was lost. */
export const findPublished = (post: PostJson) => findUnanswered(publicationOf(post))

export function keepPostDraft(post: PostJson, id: string) {
  const { what, find } = draftOf(post)
  const create = () => sendUnlessThere<unknown>(what, { send: () => createPostDraft(post), find })
  // A known draft is updated, with `create` handed over for the case that it is gone. Without an
  // id, a draft is created unless the search finds an equal one.
  return id ? recreateIfGone(updatePostDraft({ ...post, id }), create) : create()
}
