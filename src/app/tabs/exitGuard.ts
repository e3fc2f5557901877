/*
 * Returns a check that is true for a press within two seconds of the last unconfirmed one;
 * otherwise it shows a hint.
 */
import { showToast } from '@/framework/overlays/toasts'

const armedTime = 2000

export function leaveOnSecondPress() {
  let lastPress = -Infinity
  return () => {
    const now = performance.now()
    if (now - lastPress <= armedTime) return true
    lastPress = now
    showToast('再次点击退出应用')
    return false
  }
}
