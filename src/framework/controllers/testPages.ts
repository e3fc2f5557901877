import { reactive } from 'vue'
import { beforeEach } from 'vitest'
import { isFirstRoute, pages } from '../navigation/pageStack'
import type { RouteInput } from '../navigation/pageRoute'
import type { BaseController } from './BaseController'

/** Lets the tests of a file open these pages without their views. Each test begins on the first page. */
export function useTestPages(...paths: string[]) {
  const page = async () => ({ default: {} })
  beforeEach(() => {
    pages.install(
      ['/', ...paths].map((path) => ({ path, page })),
      () => null,
    )
    if (pages.current) pages.backUntil(isFirstRoute)
    else void pages.open('/')
  })
}

/** Opens a page; gives its controller, once it has loaded, and what the page will be closed with. */
export async function openController<T extends BaseController>(
  Controller: new () => T,
  name: string,
  input: RouteInput = {},
) {
  const closed = pages.open(name, input)
  const controller = reactive(Object.assign(new Controller(), { page: pages.current! })) as T
  controller.onInit()
  await controller.loadAndMarkCompleted()
  return { controller, closed }
}
