import { apiErrors, ApiFailure } from '@/net/apiErrors'
import type { Shipment } from '@/net/sendOnce'
import { hideLoading } from '@/net/overlay'
import { pages } from '../navigation/pageStack'
import ConfirmDialog from './ConfirmDialog.vue'

export type Settle<T> = NonNullable<Shipment<T>['settle']>

/**
 * An earlier version has arrived although its answer was lost. Whoever has changed it since on the same page, where
 * `isSameOne`, means to change that one; otherwise they say whether it is to be changed or another one is to be added.
 */
export const changeEarlier =
  <T>(isSameOne: boolean, question: string, change: (earlier: T) => Promise<T>): Settle<T> =>
  async (earlier, send) => {
    const answer = isSameOne || (await askAboutEarlier(question, '修改原来的', '另外添加'))
    return answer && earlier ? send(() => change(earlier)) : send()
  }

/** What was sent may have arrived, and can't be changed any more: only the person knows whether to send again. */
export const sendIfSure =
  <T>(question: string, message?: string): Settle<T> =>
  async (_, send) => {
    if (!(await askAboutEarlier(question, '仍要提交', '取消', message)))
      throw new ApiFailure(apiErrors.cancelled)
    return send()
  }

/** Whoever gives no answer sends nothing. */
export async function askAboutEarlier(
  title: string,
  confirmText: string,
  cancelText: string,
  message?: string,
) {
  // The sign that something is being sent would lie over the question.
  hideLoading()
  const answer = await pages.show(ConfirmDialog, { title, message, confirmText, cancelText }).result
  if (answer === undefined) throw new ApiFailure(apiErrors.cancelled)
  return answer === true
}
