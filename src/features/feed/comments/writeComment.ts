import { now } from '@/framework/controllers/dataChanged'
import { showWritingBar } from '@/framework/forms/showWritingBar'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { whenGone } from '@/net/whenGone'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { askAboutPost } from '../postChanges'
import type { PostComment } from '../postRecords'
import { removeComment } from './commentRequests'
import { dropComment, dropReply, isRemoved, noteThreads, threadLoadedAt, threadOf } from './commentThreads'
import { countComments, countReply } from './countComments'
import { sendComment, sendReply } from './sendComment'

export const commentHint = '我来说两句...'

type OnSent = (comment: PostComment) => unknown

/** When each comment that hasn't succeeded yet was first sent, by what it is about. It may have arrived then. */
const firstTries = new Map<string, number>()

async function noteTry(about: string, send: () => Promise<PostComment>) {
  const since = firstTries.get(about) ?? now()
  firstTries.set(about, since)
  const comment = await send()
  firstTries.delete(about)
  return { comment, since }
}

/** Lets the user comment on a post. */
export async function writeComment(postId: string, onSent?: OnSent) {
  if (!userSession.isLoggedIn) return openLogin()
  const about = `post ${postId}`
  await showWritingBar({
    hint: commentHint,
    about,
    async send(text) {
      const { comment, since } = await noteTry(about, () => askAboutPost(postId, sendComment(postId, text)))
      noteThreads([comment])
      countComments(postId, 1, since)
      onSent?.(comment)
    },
  })
}

/** Lets the user answer a comment, or one of the answers below it. */
export async function writeReply(
  postId: string,
  thread: PostComment,
  { hint, answered = thread, onSent }: { hint?: string; answered?: PostComment; onSent?: OnSent } = {},
) {
  if (!userSession.isLoggedIn) return openLogin()
  const about = `comment ${answered.id}`
  await showWritingBar({
    hint: hint ?? `回复：${answered.author?.nickName ?? ''}`,
    about,
    async send(text) {
      const { comment: reply, since } = await noteTry(about, () =>
        whenGone(sendReply(postId, thread.id ?? '', answered.id ?? '', text), () =>
          takeAway(postId, thread, answered),
        ),
      )
      countReply(postId, thread, reply, since)
      onSent?.(reply)
    },
  })
}

/** Removes a comment with its whole thread, or one answer of that, if the user is sure. */
export async function deleteComment(postId: string, thread: PostComment, reply?: PostComment) {
  if (!userSession.isLoggedIn) return openLogin()
  if (!(await showConfirmDialog('确认删除此评论？', { confirmText: '删除' }))) return
  const since = now()
  await removeComment((reply ?? thread).id ?? '')
  takeAway(postId, thread, reply, since)
}

/** Once the server has it no more. */
export function takeAway(
  postId: string,
  thread: PostComment,
  removed = thread,
  since = threadLoadedAt(thread),
) {
  if (isRemoved(removed)) return
  const isReply = removed.id !== thread.id
  countComments(postId, isReply ? -1 : -1 - (threadOf(thread).replies ?? 0), since)
  if (isReply) dropReply(thread, removed)
  dropComment(removed)
}
