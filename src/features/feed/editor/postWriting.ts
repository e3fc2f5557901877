import { pagingQueryJson } from '@/data/paging'
import { changeEarlier } from '@/framework/overlays/settleEarlier'
import { reportError } from '@/framework/reportError'
import { storedNames } from '@/media/upload/storedNames'
import { apiPost } from '@/net/apiClient'
import { sendOnce } from '@/net/sendOnce'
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
  ...[title, content, topicId || '', tids || '', cids || '', zone?.name ?? ''],
]

/** Publishes a new post, or what has become of a draft. */
export async function publishPost(post: PostJson & { draftId?: string }, isSameOne: boolean) {
  let isSent = false
  const published = await sendOnce<Post | null>({
    thing: 'post',
    content: contentOf(post),
    send: () => {
      isSent = true
      return savePost(post)
    },
    look: async () =>
      (await fetchFeedPage('own', newest)).list.map((own) => ({
        content: contentOf(postJson(entriesOfPost(own))),
        createTime: own.createTime,
        answer: own,
      })),
    settle: changeEarlier(isSameOne, '上次的动态已经发布', (earlier) =>
      updatePost({ ...post, id: earlier?.id ?? '' }),
    ),
  })
  // Otherwise the server has taken it away.
  if (post.draftId && !isSent) await removePostDraft(post.draftId).catch(reportError)
  return published
}

/** Keeps a new draft, or changes the one with the id. */
export const keepPostDraft = (post: PostJson, id: string, isSameOne: boolean) =>
  id
    ? updatePostDraft({ ...post, id })
    : sendOnce<{ id: string | null } | null>({
        thing: 'post draft',
        content: contentOf(post),
        send: () => createPostDraft(post).then(() => null),
        look: async () =>
          (await fetchPostDraftPage(newest)).list.map((draft) => ({
            content: contentOf(postJson(entriesOfDraft(draft))),
            answer: draft,
          })),
        settle: changeEarlier(isSameOne, '上次的草稿已经保存', (earlier) =>
          updatePostDraft({ ...post, id: earlier?.id ?? '' }).then(() => earlier),
        ),
      })
