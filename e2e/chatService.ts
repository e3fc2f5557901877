import type { Page, WebSocketRoute } from '@playwright/test'

interface Message {
  From_Account: string
  MsgSeq: number
  MsgTimeStamp: number
  MsgBody: object[]
}
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- The SDK has no types for its requests.
type Request = any

const isGroup = (id: string) => id.startsWith('g-')
const pack = (head: object, body: object) => Buffer.from(JSON.stringify({ head, body }))

/**
 * Simulates the service that the chat SDK of releases connects to. They exchange JSON over a WebSocket, and files over
 * HTTP. The SDK is content with a mere confirmation of the requests that `answers` lacks.
 */
export class ChatService {
  acceptsFiles = true
  /** An error code, with which the service refuses messages. */
  refusal = 0
  /** Attempts to connect since the connection was lost. */
  attempts = 0
  private isUp = true
  private readonly sockets = new Set<WebSocketRoute>()
  private user = ''
  /** Messages by account or group, oldest first. */
  private readonly chats = new Map<string, Message[]>()
  /** Private messages sent while the connection was lost. */
  private readonly missed: Message[] = []
  /** Time of the last message, in seconds since 1970. No two have the same, because the SDK reports it as read. */
  private time = Math.floor(Date.now() / 1000) - 10_000
  private readUntil = 0

  constructor(chats: string[]) {
    for (const id of chats) {
      this.chats.set(id, [])
      for (let number = 1; number <= 40; number++) this.write(id, `第${number}条`)
    }
  }

  /** Makes the app in `page` use this service. */
  async serve(page: Page) {
    await page.addInitScript(() => {
      localStorage.setItem('releaseChat', '1')
      // Playwright can't answer the sockets of workers. Without workers, the SDK opens its socket in the page.
      Reflect.deleteProperty(globalThis, 'Worker')
    })
    const isElsewhere = ({ hostname }: URL) => hostname !== 'localhost'
    await page.routeWebSocket(isElsewhere, (socket) => this.connect(socket))
    await page.route(isElsewhere, (route) => {
      const isRefused = route.request().method() === 'PUT' && !this.acceptsFiles
      const headers = { 'access-control-allow-origin': '*', 'access-control-allow-headers': '*' }
      return this.isUp && !isRefused ? route.fulfill({ headers }) : route.abort()
    })
  }

  private connect(socket: WebSocketRoute) {
    this.attempts++
    if (!this.isUp) return void socket.close({ code: 4000 })
    this.sockets.add(socket)
    socket.onClose(() => void this.sockets.delete(socket))
    socket.onMessage((data) => {
      const { head, body } = JSON.parse(data.toString())
      const answer = this.answers[head.servcmd.split('.')[1]]?.(body, head)
      socket.send(pack(head, { ActionStatus: 'OK', ErrorCode: 0, ...answer }))
    })
  }

  disconnect() {
    this.isUp = false
    this.attempts = 0
    for (const socket of this.sockets) void socket.close({ code: 4000 })
  }

  reconnect() {
    this.isUp = true
  }

  /** Another user writes. */
  write(chat: string, ...texts: string[]) {
    for (const Text of texts) {
      const MsgBody = [{ MsgType: 'TIMTextElem', MsgContent: { Text } }]
      const message = this.add(chat, { From_Account: isGroup(chat) ? 'n1' : chat, MsgBody })
      if (isGroup(chat)) continue
      if (!this.isUp) this.missed.push(message)
      this.push({ Event: 9, C2cMsgArray: [message] })
    }
  }

  /** The other user recalls the message at `index`. */
  recall(account: string, index: number) {
    const C2cWithdrawInfoArray = [this.chats.get(account)![index]]
    this.push({ Event: 10, C2cNotifyMsgArray: [{ WithdrawC2cMsgNotify: { C2cWithdrawInfoArray } }] })
  }

  /** The other user reads all messages. */
  read(account: string) {
    const LastReadTime = Math.ceil(Date.now() / 1000)
    const C2cReadedReceipt = { To_Account: account, UinPairReadArray: [{ LastReadTime }] }
    this.push({ Event: 10, C2cNotifyMsgArray: [{ C2cReadedReceipt }] })
  }

  private push(event: object) {
    const body = { EventArray: [event] }
    for (const socket of this.sockets) socket.send(pack({ servcmd: 'im_open_push.msg_push', seq: 0 }, body))
  }

  dismiss(group: string) {
    this.chats.delete(group)
  }

  /** Messages of the user that contain `part`. */
  sent = (part: string) =>
    [...this.chats.values()]
      .flat()
      .filter(
        ({ From_Account, MsgBody }) => From_Account === this.user && JSON.stringify(MsgBody).includes(part),
      )

  unread = (account: string) =>
    this.chats.get(account)!.filter(({ MsgTimeStamp }) => MsgTimeStamp > this.readUntil)

  private add(chat: string, content: Pick<Message, 'From_Account' | 'MsgBody'>) {
    const messages = this.chats.get(chat)!
    const MsgTimeStamp = ++this.time
    const message = {
      MsgSeq: isGroup(chat) ? messages.length + 1 : MsgTimeStamp,
      MsgRandom: MsgTimeStamp,
      MsgTimeStamp,
      MsgClientTime: MsgTimeStamp,
      TinyId: 'id',
      ...(isGroup(chat)
        ? { ToGroupId: chat, Event: 3, GroupInfo: { GroupId: chat } }
        : { To_Account: content.From_Account === chat ? this.user : chat }),
      ...content,
    }
    messages.push(message)
    return message
  }

  private readonly conversationOf = ([id, messages]: [string, Message[]]) => {
    const { MsgTimeStamp, MsgSeq, From_Account, MsgBody } = messages.at(-1)!
    return {
      MsgTimeStamp,
      MsgSeq,
      LastMsg: { MsgBody },
      ...(isGroup(id)
        ? { Type: 2, ToAccount: id, GroupType: 'Public', GroupNick: id }
        : { Type: 1, To_Account: id, C2cNick: id, LastC2cMsgFrom_Account: From_Account, C2cPeerReadTime: 1 }),
    }
  }

  private readonly groupOf = (GroupId: string) => {
    const messages = this.chats.get(GroupId)
    if (!messages) return { GroupId, ErrorCode: 10010 }
    const SelfInfo = { Role: 'Member', MsgFlag: 'AcceptAndNotify' }
    return { GroupId, Type: 'Public', Name: GroupId, NextMsgSeq: messages.length + 1, SelfInfo }
  }

  private readonly send = ({ To_Account, GroupId, ...content }: Request) => {
    if (this.refusal) return { ActionStatus: 'FAIL', ErrorCode: this.refusal, ErrorInfo: 'refused' }
    const { MsgTimeStamp, MsgSeq } = this.add(To_Account ?? GroupId, { ...content, From_Account: this.user })
    return { MsgTime: MsgTimeStamp, MsgSeq }
  }

  /** By the last part of the request's name. */
  private readonly answers: Record<string, (body: Request, head: Request) => object | void> = {
    wslogin: (_, { identifier }) => {
      this.user = identifier ?? this.user
      return { A2Key: 'key', TinyId: 'id' }
    },
    page_get: () => ({ CompleteFlag: 1, SessionItem: [...this.chats].map(this.conversationOf) }),
    getmsg: () => ({ Cookie: 'cookie', SyncFlag: 2, MsgList: this.missed.splice(0) }),
    getroammsg: ({ Peer_Account, LastMsgTime, MaxCnt }) => {
      const all = this.chats.get(Peer_Account) ?? []
      const older = all.filter(({ MsgTimeStamp }) => !LastMsgTime || MsgTimeStamp < LastMsgTime)
      const MsgList = older.slice(-MaxCnt)
      return { Complete: Number(older.length <= MaxCnt), LastMsgTime: MsgList[0]?.MsgTimeStamp, MsgList }
    },
    group_msg_get: ({ GroupId, ReqMsgSeq, ReqMsgNumber }) => {
      const older = (this.chats.get(GroupId) ?? []).slice(0, ReqMsgSeq)
      return {
        GroupId,
        IsFinished: older.length > ReqMsgNumber ? 1 : 2,
        RspMsgList: older.slice(-ReqMsgNumber).reverse(),
      }
    },
    sendmsg: this.send,
    send_group_msg: this.send,
    msgreaded: ({ C2CMsgReaded }) => {
      this.readUntil = C2CMsgReaded.C2CMsgReadedItem[0].LastedMsgTime
    },
    delete_c2c_msg_ramble: ({ To_Account, MsgKeyList: [key] }) => {
      const messages = this.chats.get(To_Account)!
      messages.splice(
        messages.findIndex(({ MsgSeq }) => key.startsWith(`${MsgSeq}_`)),
        1,
      )
    },
    quit_group: ({ GroupId }) => this.dismiss(GroupId),
    destroy_group: ({ GroupId }) => this.dismiss(GroupId),
    get_group_self_member_info: ({ GroupIdList }) => ({ GroupInfo: GroupIdList.map(this.groupOf) }),
    portrait_get_all: ({ UserItem }) => ({ UserProfileItem: UserItem }),
    simple_sig: () => ({ rpt_pre_sig: [{ str_upload_url: 'https://files.test/1.png' }] }),
    // Without these marks of the end, the SDK requests page after page.
    black_list_get: () => ({ BlackListItem: [], StartIndex: 0 }),
    get_pendency: () => ({ PendencyList: [], NextStartTime: 0 }),
  }
}
