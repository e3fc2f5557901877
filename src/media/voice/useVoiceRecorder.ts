import { onUnmounted, reactive } from 'vue'
import { showToast } from '@/framework/overlays/toasts'
import { shell } from '@/platform/shell'
import { VoiceRecorder, type VoiceRecording } from '@/platform/voiceRecorder'
import { ensureMicrophonePermission } from '../picking/mediaPermissions'

const longest = 60
const shortest = 1

/** Records up to a minute. Going to the background cancels the recording. */
export function useVoiceRecorder(onRecorded: (voice: VoiceRecording) => unknown) {
  const state = reactive({
    isRecording: false,
    seconds: 0,
  })
  let recorder: VoiceRecorder | undefined
  let clock: ReturnType<typeof setInterval> | undefined
  /** False once the user has let go, even if the microphone isn't ready yet. */
  let isWanted = false

  async function start() {
    if (isWanted) return
    isWanted = true
    try {
      const opened = (await ensureMicrophonePermission()) && isWanted ? await VoiceRecorder.open() : null
      if (!isWanted) return opened?.cancel()
      if (opened) run(opened)
      else isWanted = false
    } catch {
      isWanted = false
      showToast('无法使用麦克风')
    }
  }

  function run(opened: VoiceRecorder) {
    recorder = opened
    Object.assign(state, { isRecording: true, seconds: 0 })
    clock = setInterval(() => {
      state.seconds = opened.seconds
      if (state.seconds >= longest) void finish()
    }, 100)
  }

  function end() {
    const ended = recorder
    recorder = undefined
    isWanted = state.isRecording = false
    clearInterval(clock)
    return ended
  }

  async function finish() {
    const ended = end()
    if (!ended) return
    if (ended.seconds >= shortest) return onRecorded(await ended.finish())
    ended.cancel()
    showToast('说话时间太短')
  }

  const cancel = () => end()?.cancel()

  const stopListening = shell.onLifecycle((change) => change === 'paused' && cancel())
  onUnmounted(() => {
    stopListening()
    cancel()
  })
  return Object.assign(state, { start, finish, cancel })
}
