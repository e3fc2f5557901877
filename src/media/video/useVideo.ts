import { onUnmounted, reactive, watch } from 'vue'
import { usePage } from '@/framework/navigation/usePage'
import { watchConnectivity } from '@/net/connectivity'
import { PlayerControlsController } from './PlayerControlsController'

/** The video pauses while another page covers the component's. */
export function useVideo(kind: 'card' | 'page') {
  const page = usePage()
  const video = reactive(new PlayerControlsController(kind)) as PlayerControlsController
  let shouldPlay = false

  function playIfReady() {
    if (shouldPlay && !page.isCovered && video.state?.initialised) void video.player?.play()
  }
  function setPlaying(plays: boolean) {
    shouldPlay = plays
    if (plays) playIfReady()
    else video.player?.pause()
  }
  const open = async (sources: string[]) => (await video.open(sources)) && playIfReady()

  watch(
    () => page.isCovered,
    (isCovered) => {
      if (!isCovered) return playIfReady()
      // The page above needs the system bars and the usual orientation.
      video.fullScreen?.close()
      const wasPlaying = video.player?.pause()
      if (video.player?.state.initialised) shouldPlay = !!wasPlaying
    },
  )
  const stopWatching = watchConnectivity(async (isOnline) => {
    if (isOnline && video.isBroken && (await video.reopen())) playIfReady()
  })
  onUnmounted(async () => {
    stopWatching()
    setPlaying(false)
    if (!page.isOpen) await page.gone
    video.close()
  })
  return { video, open, setPlaying }
}
