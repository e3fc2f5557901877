import { onUnmounted, reactive, watch } from 'vue'
import { usePage } from '@/framework/navigation/usePage'
import { watchConnectivity } from '@/net/connectivity'
import { PlayerControlsController } from './PlayerControlsController'

/** A video of the component's own. It waits while another page covers the component's, and goes with it. */
export function useVideo(kind: 'card' | 'page') {
  const page = usePage()
  const video = reactive(new PlayerControlsController(kind)) as PlayerControlsController
  /** It plays as soon as it is ready and in view. */
  let isWanted = false

  function goOn() {
    if (isWanted && !page.isCovered && video.state?.initialised) void video.player?.play()
  }
  function setPlaying(plays: boolean) {
    isWanted = plays
    if (plays) goOn()
    else video.player?.pause()
  }
  const open = async (sources: string[]) => (await video.open(sources)) && goOn()

  watch(
    () => page.isCovered,
    (isCovered) => {
      if (!isCovered) return goOn()
      const now = video.player?.state
      if (now?.initialised) isWanted = now.playing
      video.player?.pause()
    },
  )
  const stopWatching = watchConnectivity(async (isOnline) => {
    if (isOnline && video.isBroken && (await video.reopen())) goOn()
  })
  onUnmounted(() => {
    stopWatching()
    video.close()
  })
  return { video, open, setPlaying }
}
