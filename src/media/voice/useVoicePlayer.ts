import { onUnmounted, reactive, watch } from 'vue'
import { usePage } from '@/framework/navigation/usePage'
import { showToast } from '@/framework/overlays/toasts'
import { createPlayer, type Player } from '@/platform/player'

export function useVoicePlayer() {
  const page = usePage()
  const state = reactive({
    /** Address or local path. */
    playing: null as string | null,
  })
  let player: Player | undefined

  function stop() {
    state.playing = null
    player?.dispose()
    player = undefined
  }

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
      // Playback also stops when a video starts.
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
