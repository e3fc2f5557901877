/*
 * Lets the neighbour n1 answer in a private chat after one second, marking the conversation as
 * read first.
 */
import { randomUUID } from 'node:crypto'
import type { World } from '../world.ts'
import { addMessage, markRead } from './talks.ts'

const texts = ['好呀！', '哈哈，真的吗', '等我一下，正在浇花', '那明天早上南门见', '收到～']
/**
 * Shared by all users and worlds: the texts rotate, and the sixth reply starts over.
 */
let sent = 0

export function replyAsNeighbour(world: World, userId: string, conversationID: string) {
  if (conversationID !== 'c2c_n1') return
  const id = `c2c_${userId}`
  setTimeout(() => {
    markRead(world, 'n1', id)
    const text = texts[sent++ % texts.length]
    addMessage(world, 'n1', id, {
      id: `n1-${randomUUID()}`,
      sender: 'n1',
      content: { kind: 'text', text } as { kind: string },
    })
  }, 1000)
}
