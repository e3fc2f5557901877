import type { Component } from 'vue'

export type LoadPage = () => Promise<{ default: Component }>

const loaded = new WeakMap<LoadPage, Component>()

/** If the code has been loaded before, the page can appear in the same frame. */
export const loadedPage = (load: LoadPage) => loaded.get(load)

export async function loadPage(load: LoadPage) {
  const { default: component } = await load()
  loaded.set(load, component)
  return component
}
