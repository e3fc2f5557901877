import { showSelectionSheet } from '@/framework/overlays/showSelectionSheet'

/** Lets one of the items be chosen by its name; gives the one that was chosen before when the sheet is left. */
export async function chooseOne<T extends { id: unknown }>(
  items: T[],
  chosen: T | null,
  nameOf: (item: T) => string | null,
) {
  const selected = items.findIndex(({ id }) => id === chosen?.id)
  const answer = await showSelectionSheet(
    items.map((item) => nameOf(item) ?? ''),
    { selected: selected < 0 ? [] : [selected] },
  )
  if (!answer) return chosen
  const next = items[answer[0]] ?? null
  return next?.id === chosen?.id ? chosen : next
}
