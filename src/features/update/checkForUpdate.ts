import { pages } from '@/framework/navigation/pageStack'
import { KeyValueStore } from '@/data/keyValueStore'
import UpdateDialog from './UpdateDialog.vue'
import { fetchVersionInfo, type VersionInfo } from './versionInfo'

const offeredKey = 'versionUpdate'

export const showUpdateDialog = (version: VersionInfo) => void pages.show(UpdateDialog, { version })

/** Offers a newer version: once if it can be declined, otherwise at every start. */
export async function checkForUpdate() {
  const info = await fetchVersionInfo()
  const isKnown = KeyValueStore.getString(offeredKey) === info.version && !info.isMandatory
  if (!info.update || isKnown) return
  showUpdateDialog(info)
  void KeyValueStore.setString(offeredKey, info.version ?? '')
}
