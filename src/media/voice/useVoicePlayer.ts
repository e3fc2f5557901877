import { onUnmounted, reactive, watch } from 'vue'
import { usePage } from '@/framework/navigation/usePage'
import { showToast } from '@/framework/overlays/toasts'
import { createPlayer, type Player } from '@/platform/player'

/** Plays the voice messages of a page, one at a time. */
export function useVoicePlayer() {
  const page = usePage()
  const state = reactive({
    /** The address or local path of the message that plays. */
    playing: null as string | null,
  })
  let player: Player | undefined

  function stop() {
    state.playing = null
    player?.dispose()
    player = undefined
  }

  /** Starts a message, or stops it when it is the one that plays. */
  async function toggle(source: string) {
    const wasPlaying = state.playing === source
    stop()
    if (wasPlaying) return
    const own = createPlayer(source)
    player = own
    state.playing = source
    try {
      await own.initialise()
      await own.play()
      // It ends by itself, or because a video begins.
      own.onChange(() => own === player && !own.state.playing && stop())
    } catch {
      if (own !== player) return
      stop()
      showToast('语音无法播放')
    }
  }

  watch(
    () => page.isCovered,
    (isCovered) => isCovered && stop(),
  )
  onUnmounted(stop)
  return Object.assign(state, { toggle, stop })
}
