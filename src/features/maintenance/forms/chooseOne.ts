import { showSelectionSheet } from '@/framework/overlays/showSelectionSheet'
import { showLoading } from '@/framework/overlays/loading'

/** The loading indicator blocks the page, so that no second sheet can open. */
export async function chooseOne<T extends { id: unknown }>(
  load: () => Promise<T[]>,
  chosen: T | null,
  nameOf: (item: T) => string | null,
) {
  const items = await load().finally(showLoading())
  const selected = items.findIndex(({ id }) => id === chosen?.id)
  const indexes = await showSelectionSheet(
    items.map((item) => nameOf(item) ?? ''),
    { selected: selected < 0 ? [] : [selected] },
  )
  if (!indexes) return chosen
  const next = items[indexes[0]] ?? null
  return next?.id === chosen?.id ? chosen : next
}
