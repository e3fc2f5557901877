/*
 * Reads a custom message as the signalling of a call and derives its action, medium, scope and
 * display text. The payload is nested: the signalling contains the call as a JSON string, which in
 * turn can contain a map with the command and the inviter. The constructor does all the work in a
 * fixed order, as the later fields and the text build on the action and the caller. Payloads that
 * don't fit leave the action unknown instead of throwing here.
 */
import { isJsonMap, type JsonMap } from '@/data/json'
import { readStoredImUserId } from '@/data/storedKeys'
import type { ChatMessage } from '@/platform/chatRecords'
import { decodedMap } from './customMessages'

type CallProtocolType =
  | 'unknown'
  | 'send'
  | 'accept'
  | 'reject'
  | 'cancel'
  | 'hangup'
  | 'timeout'
  | 'lineBusy'
  | 'switchToAudio'
  | 'switchToAudioConfirm'

const privateTexts: Record<CallProtocolType, [caller: string, callee: string]> = {
  unknown: ['未知通话', '未知通话'],
  send: ['发起通话', '发起通话'],
  accept: ['接听通话', '接听通话'],
  reject: ['对方已拒绝', '已拒绝'],
  cancel: ['已取消', '对方已取消'],
  hangup: ['通话时长', '通话时长'],
  timeout: ['对方无应答', '对方已取消'],
  lineBusy: ['对方忙线中', '对方已取消'],
  switchToAudio: ['视频转语音', '视频转语音'],
  switchToAudioConfirm: ['确认转语音', '确认转语音'],
}

/** Follow the name of a user. */
const groupTexts: { [action in CallProtocolType]?: string } = {
  send: '发起了群通话',
  accept: '接听',
  reject: '拒绝群通话',
  switchToAudio: '视频转语音',
  switchToAudioConfirm: '同意视频转语音',
}

/** Keyed by the `actionType` of the signalling. */
const actions: Record<number, (call: JsonMap, command: unknown) => CallProtocolType> = {
  // Action type 1 covers several events. Without an inner map, the mere presence of `call_end`
  // separates a finished call from a new one. With one, the command decides.
  1: (call, command) => {
    if (!isJsonMap(call.data)) return 'call_end' in call ? 'hangup' : 'send'
    if (command === 'switchToAudio') return 'switchToAudio'
    if (command === 'hangup') return 'hangup'
    return command === 'videoCall' || command === 'audioCall' ? 'send' : 'unknown'
  },
  2: () => 'cancel',
  3: (_, command) => (command === 'switchToAudio' ? 'switchToAudioConfirm' : 'accept'),
  // Tests for the key, not its value, so an empty `line_busy` counts as busy too.
  4: (call) => ('line_busy' in call ? 'lineBusy' : 'reject'),
  5: () => 'timeout',
}

/** Reads the signalling of voice and video calls. Only other versions of the app have calls. */
export class CallMessageParser {
  readonly isCallMessage: boolean
  readonly action: CallProtocolType = 'unknown'
  readonly media: 'unknown' | 'audio' | 'video' = 'unknown'
  readonly scope: 'unknown' | 'c2c' | 'group' = 'unknown'
  readonly role: 'caller' | 'callee'
  readonly direction: 'incoming' | 'outcoming'
  readonly callerId: string = ''
  readonly excluded: boolean = false
  readonly text: string

  constructor(message: ChatMessage) {
    // Messages of other kinds give null here, which leaves the action unknown.
    const signalling = message.content.kind === 'custom' ? decodedMap(message.content.data) : null
    const call = typeof signalling?.data === 'string' ? decodedMap(signalling.data) : null
    const details = isJsonMap(call?.data) ? call.data : {}
    this.isCallMessage = call?.businessID === 'av_call'
    if (signalling && call)
      this.action = actions[Number(signalling.actionType)]?.(call, details.cmd) ?? 'unknown'

    if (this.action !== 'unknown') {
      this.media = mediaOf(this.action, call!, details.cmd)
      this.scope = signalling!.groupID ? 'group' : 'c2c'
      // Without an inviter, the current user is taken for the caller.
      this.callerId = String(details.inviter || readStoredImUserId())
      // Only a recognised call can be hidden, and only if it counts neither as last message nor as
      // unread.
      this.excluded = !!message.isExcludedFromLastMessage && !!message.isExcludedFromUnreadCount
    }
    // Has to follow the assignment of `callerId`, and `describe` in turn needs the role.
    const isCaller = this.callerId === readStoredImUserId()
    this.role = isCaller ? 'caller' : 'callee'
    this.direction = isCaller ? 'outcoming' : 'incoming'
    this.text = this.excluded ? '' : this.describe(message, signalling, call)
  }

  private describe({ nickName, sender }: ChatMessage, signalling: JsonMap | null, call: JsonMap | null) {
    const { action, scope } = this
    if (scope === 'group') {
      if (action === 'cancel' || action === 'hangup') return '通话结束'
      if (action === 'timeout' || action === 'lineBusy') {
        const invited = Array.isArray(signalling?.inviteeList) ? signalling.inviteeList : []
        return `${invited.join('、')}未接听`
      }
      // `groupTexts` has no entry for the four actions handled above, nor for 'unknown', which
      // never gets the scope 'group'. A new action needs an entry there or a case here.
      return `${nickName || sender}${groupTexts[action]}`
    }
    const [forCaller, forCallee] = privateTexts[action]
    if (action === 'hangup') return `${forCaller}：${duration(Number(call?.call_end))}`
    return this.role === 'caller' ? forCaller : forCallee
  }
}

function mediaOf(action: CallProtocolType, { call_type: type }: JsonMap, command: unknown) {
  // Only a video call can be switched to audio, so the medium is known without a `call_type`.
  if (action === 'switchToAudio' || action === 'switchToAudioConfirm') return 'video'
  if (action === 'send' && command === 'audioCall') return 'audio'
  if (action === 'send' && command === 'videoCall') return 'video'
  // Commands settle the medium only for 'send'. Everything else depends on `call_type`.
  return type === 1 ? 'audio' : type === 2 ? 'video' : 'unknown'
}

const two = (number: number) => String(Math.floor(number)).padStart(2, '0')
/**
 * A missing `call_end` arrives as NaN, which the default doesn't catch but `|| 0` turns into
 * 00:00.
 */
const duration = (seconds = 0) => `${two((seconds || 0) / 60)}:${two((seconds || 0) % 60)}`
