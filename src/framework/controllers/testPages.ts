import { reactive } from 'vue'
import { beforeEach, expect } from 'vitest'
import { isFirstRoute, pages } from '../navigation/pageStack'
import type { RouteInput } from '../navigation/pageRoute'
import type { BaseController } from './BaseController'
import { register } from './liveControllers'

const install = (paths: string[]) =>
  pages.install(
    ['/', ...paths].map((path) => ({ path, page: async () => ({ default: {} }) })),
    () => null,
  )

export const useTestPages = (...paths: string[]) =>
  beforeEach(() => {
    install(paths)
    if (pages.current) pages.backUntil(isFirstRoute)
    else void pages.open('/')
  })

export function attachToPage<T extends BaseController>(
  controller: T,
  input: Record<string, unknown> = {},
  name = '/',
) {
  if (!pages.rowOf(name)) install([name])
  // Closing the last page would end the app.
  if (!pages.current) void pages.open('/')
  void pages.open(name, { parameters: input, duplicates: true })
  const attached = reactive(Object.assign(controller, { page: pages.current! })) as T
  register(attached)
  attached.onInit()
  return attached
}

export async function openController<T extends BaseController>(
  Controller: new () => T,
  name: string,
  input: RouteInput = {},
) {
  const closed = pages.open(name, input)
  const controller = reactive(Object.assign(new Controller(), { page: pages.current! })) as T
  register(controller)
  controller.onInit()
  await controller.loadAndMarkCompleted()
  return { controller, closed }
}

/** `answer` is true, false or the text of a button. Returns the dialog's title. */
export async function answerQuestion(answer?: boolean | string) {
  await expect.poll(() => pages.routes.at(-1)!.view.props).toHaveProperty('title')
  const question = pages.routes.at(-1)!
  const { title, confirmText, cancelText } = question.view.props as Record<string, string>
  if (typeof answer === 'string') expect([confirmText, cancelText]).toContain(answer)
  question.close(typeof answer === 'string' ? answer === confirmText : answer)
  return title
}
