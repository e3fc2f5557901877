import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useTestPages } from '../controllers/testPages'
import { overlay } from './overlay'
import { showErrorToast } from './toasts'
import { wait } from '../timing/wait'
import { pages } from '../navigation/pageStack'
import { runWithLoading, showLoading, showProgress } from './loading'

const shown = () => overlay.shown && (overlay.shown.text || overlay.shown.kind)

useTestPages('/editor', '/chat')
beforeEach(() => void vi.useFakeTimers())
afterEach(async () => {
  await vi.runAllTimersAsync()
  vi.useRealTimers()
})

test('runs an action once under the indicator and then shows its success', async () => {
  const action = vi.fn(() => wait(100))
  const run = () => runWithLoading(action, { loadingText: '发布中...', successText: '发布成功' })
  const runs = Promise.all([run(), run()])
  await vi.advanceTimersByTimeAsync(790)
  expect(shown()).toBe('发布中...')
  await vi.advanceTimersByTimeAsync(20)
  expect(shown()).toBe('发布成功')
  await vi.runAllTimersAsync()
  expect([await runs, action.mock.calls.length]).toEqual([[true, false], 1])
})

test('hides the indicator after a failure, but not the failure’s toast', async () => {
  const fail = (toast?: string) =>
    runWithLoading(() => {
      if (toast) showErrorToast(toast)
      throw new Error('refused')
    })
  await expect(fail()).rejects.toThrow('refused')
  expect(shown()).toBeNull()
  await expect(fail('余额不足')).rejects.toThrow('refused')
  expect(shown()).toBe('余额不足')
})

test('shows each indicator only on its own page, until it ends', () => {
  void pages.open('/editor')
  const editor = pages.current!
  const endUpload = showProgress(0.5, '上传中')
  void pages.open('/chat')
  expect(shown()).toBeNull()

  endUpload()
  const endPublishing = showLoading('发布中...', editor)
  const endSending = showLoading()
  expect(shown()).toBe('加载中...')
  endSending()
  showErrorToast('对方已离开')
  pages.current!.close()
  vi.advanceTimersByTime(2000)
  expect(shown()).toBe('发布中...')
  endPublishing()
  expect(shown()).toBeNull()
})
