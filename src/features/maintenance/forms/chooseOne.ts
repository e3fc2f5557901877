import { showSelectionSheet } from '@/framework/overlays/showSelectionSheet'
import { showLoading } from '@/framework/overlays/loading'

/**
 * Lets one of the items be chosen by its name; gives the one that was chosen before when the sheet is left. While they
 * are on their way nothing else can be tapped, which would bring a second sheet.
 */
export async function chooseOne<T extends { id: unknown }>(
  load: () => Promise<T[]>,
  chosen: T | null,
  nameOf: (item: T) => string | null,
) {
  const items = await load().finally(showLoading())
  const selected = items.findIndex(({ id }) => id === chosen?.id)
  const answer = await showSelectionSheet(
    items.map((item) => nameOf(item) ?? ''),
    { selected: selected < 0 ? [] : [selected] },
  )
  if (!answer) return chosen
  const next = items[answer[0]] ?? null
  return next?.id === chosen?.id ? chosen : next
}
