import { showWritingBar } from '@/framework/forms/showWritingBar'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { whenGone } from '@/net/whenGone'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { askAboutPost } from '../postChanges'
import { addComments } from '../postCounts'
import type { PostComment } from '../postRecords'
import { removeComment } from './commentRequests'
import { addReply, dropComment, dropReply, isRemoved, noteThreads, threadOf } from './commentThreads'
import { sendComment, sendReply } from './sendComment'

export const commentHint = '我来说两句...'

type OnSent = (comment: PostComment) => unknown

/** Lets the user comment on a post. */
export async function writeComment(postId: string, onSent?: OnSent) {
  if (!userSession.isLoggedIn) return openLogin()
  function show(comment: PostComment) {
    noteThreads([comment])
    addComments(postId, 1)
    onSent?.(comment)
  }
  await showWritingBar({
    hint: commentHint,
    about: `post ${postId}`,
    send: async (text) => show(await askAboutPost(postId, sendComment(postId, text))),
  })
}

/** Lets the user answer a comment, or one of the answers below it. */
export async function writeReply(
  postId: string,
  thread: PostComment,
  { hint, answered = thread, onSent }: { hint?: string; answered?: PostComment; onSent?: OnSent } = {},
) {
  if (!userSession.isLoggedIn) return openLogin()
  function show(reply: PostComment) {
    addReply(thread, reply)
    addComments(postId, 1)
    onSent?.(reply)
  }
  await showWritingBar({
    hint: hint ?? `回复：${answered.author?.nickName ?? ''}`,
    about: `comment ${answered.id}`,
    send: async (text) => {
      const sent = sendReply(postId, thread.id ?? '', answered.id ?? '', text)
      show(await whenGone(sent, () => takeAway(postId, thread, answered)))
    },
  })
}

/** Removes a comment with its whole thread, or one answer of that, if the user is sure. */
export async function deleteComment(postId: string, thread: PostComment, reply?: PostComment) {
  if (!userSession.isLoggedIn) return openLogin()
  if (!(await showConfirmDialog('确认删除此评论？', { confirmText: '删除' }))) return
  await removeComment((reply ?? thread).id ?? '')
  takeAway(postId, thread, reply)
}

/** Once the server has it no more. */
export function takeAway(postId: string, thread: PostComment, removed = thread) {
  if (isRemoved(removed)) return
  const isReply = removed.id !== thread.id
  addComments(postId, isReply ? -1 : -1 - (threadOf(thread).replies ?? 0))
  if (isReply) dropReply(thread, removed)
  dropComment(removed)
}
