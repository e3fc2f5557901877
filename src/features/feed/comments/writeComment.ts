import { now } from '@/framework/controllers/dataChanged'
import { showWritingBar } from '@/framework/forms/showWritingBar'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { whenGone } from '@/net/whenGone'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { dropPostIfGone } from '../postChanges'
import type { PostComment } from '../postRecords'
import { removeComment } from './commentRequests'
import { dropComment, dropReply, isRemoved, noteThreads, threadLoadedAt, threadOf } from './commentThreads'
import { countComments, countReply } from './countComments'
import { sendComment, sendReply } from './sendComment'

export const commentHint = '我来说两句...'

type OnSent = (comment: PostComment) => unknown

/** When an unconfirmed comment was first sent, by its subject. It may have reached the server then. */
const firstTries = new Map<string, number>()

async function noteTry(about: string, send: () => Promise<PostComment>) {
  const since = firstTries.get(about) ?? now()
  firstTries.set(about, since)
  const comment = await send()
  firstTries.delete(about)
  return { comment, since }
}

export async function writeComment(postId: string, onSent?: OnSent) {
  if (!userSession.isLoggedIn) return openLogin()
  const about = `post ${postId}`
  await showWritingBar({
    hint: commentHint,
    about,
    async send(text) {
      const { comment, since } = await noteTry(about, () => dropPostIfGone(postId, sendComment(postId, text)))
      noteThreads([comment])
      countComments(postId, 1, since)
      onSent?.(comment)
    },
  })
}

export async function writeReply(
  postId: string,
  thread: PostComment,
  { hint, repliedTo = thread, onSent }: { hint?: string; repliedTo?: PostComment; onSent?: OnSent } = {},
) {
  if (!userSession.isLoggedIn) return openLogin()
  const about = `comment ${repliedTo.id}`
  await showWritingBar({
    hint: hint ?? `回复：${repliedTo.author?.nickName ?? ''}`,
    about,
    async send(text) {
      const { comment: reply, since } = await noteTry(about, () =>
        whenGone(sendReply(postId, thread.id ?? '', repliedTo.id ?? '', text), () =>
          dropDeletedComment(postId, thread, repliedTo),
        ),
      )
      countReply(postId, thread, reply, since)
      onSent?.(reply)
    },
  })
}

export async function deleteComment(postId: string, thread: PostComment, reply?: PostComment) {
  if (!userSession.isLoggedIn) return openLogin()
  if (!(await showConfirmDialog('确认删除此评论？', { confirmText: '删除' }))) return
  const since = now()
  await removeComment((reply ?? thread).id ?? '')
  dropDeletedComment(postId, thread, reply, since)
}

export function dropDeletedComment(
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
