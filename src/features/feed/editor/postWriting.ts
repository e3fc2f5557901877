import { pagingQueryJson } from '@/data/paging'
import { quoted } from '@/data/values'
import { reportError } from '@/framework/reportError'
import { storedNames } from '@/media/upload/storedNames'
import { apiPost } from '@/net/apiClient'
import { findLost, sendOnce } from '@/framework/sendOnce'
import { createPostDraft, fetchPostDraftPage, removePostDraft, updatePostDraft } from '../drafts/postDrafts'
import { fetchFeedPage } from '../lists/feedRequests'
import { Post } from '../postRecords'
import { entriesOfDraft, entriesOfPost, postJson, type PostJson } from './postEntries'

/** The server has the post by now, so an answer that can't be read is no failure. */
function readSaved(json: unknown): Post | null {
  try {
    return Post.read(json)
  } catch (error) {
    reportError(error)
    return null
  }
}

export const savePost = (post: PostJson & { draftId?: string }) =>
  apiPost('/v2/feed/status/save', { data: post, read: readSaved })
export const updatePost = (post: PostJson & { id: string }) =>
  apiPost('/v2/feed/status/update', { data: post, read: readSaved })

const newest = pagingQueryJson({ page: 1, pageSize: 10 })

/** What tells a post from others. */
const contentOf = ({ medias, title, content, topicId, tids, cids, zone }: PostJson) => [
  storedNames(medias),
  ...[title, content, topicId || '', tids || '', cids || '', zone?.name ?? '', zone?.address ?? ''],
]

const found = <T>(post: PostJson, become: string, answer: T) => ({
  content: contentOf(post),
  answer,
  says: `${quoted(post.title || post.content || '无标题')}刚才已经${become}`,
})

/** Publishes a new post, or what has become of a draft. */
export async function publishPost(post: PostJson, draft: string) {
  const draftId = draft || (await findLost(draftOf(post)))
  let isSent = false
  const published = await sendOnce<Post | null>({
    thing: 'post',
    content: contentOf(post),
    send: () => {
      isSent = true
      return savePost({ ...post, ...(draftId && { draftId }) })
    },
    look: async () =>
      (await fetchFeedPage('own', newest)).list.map((own) => ({
        ...found(postJson(entriesOfPost(own)), '发布', own),
        createTime: own.createTime,
      })),
    change: (earlier) => updatePost({ ...post, id: earlier?.id ?? '' }),
  })
  // Otherwise the server has taken it away.
  if (draftId && !isSent) await removePostDraft(draftId).catch(reportError)
  return published
}

const draftOf = (post: PostJson) => ({
  thing: 'post draft',
  // The server keeps no courses with a draft.
  content: contentOf({ ...post, cids: '' }),
  look: async () =>
    (await fetchPostDraftPage(newest)).list.map((draft) =>
      found(postJson(entriesOfDraft(draft)), '存为草稿', draft.id),
    ),
})

/** Keeps a new draft, or changes the one with the id. */
export const keepPostDraft = (post: PostJson, id: string) =>
  id
    ? updatePostDraft({ ...post, id })
    : sendOnce<unknown>({
        ...draftOf(post),
        send: () => createPostDraft(post),
        change: (id) => updatePostDraft({ ...post, id: id as string }),
      })
