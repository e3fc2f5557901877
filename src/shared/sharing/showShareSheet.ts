import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import ShareSheet from './ShareSheet.vue'
import { targetsFor, type ShareContent, type ShareTarget } from './shareTargets'

export async function showShareSheet(content: ShareContent) {
  const targets = await targetsFor(content)
  const target = await showAppBottomSheet<ShareTarget>(ShareSheet, { targets }, { dims: false })
  await target?.share(content)
}
