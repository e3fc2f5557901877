import type { Component } from 'vue'

export type LoadPage = () => Promise<{ default: Component }>

const loaded = new WeakMap<LoadPage, Component>()

/** The component of a page whose code has been loaded before: it can be shown in the same frame. */
export const loadedPage = (load: LoadPage) => loaded.get(load)

export async function loadPage(load: LoadPage) {
  const { default: component } = await load()
  loaded.set(load, component)
  return component
}
