import { showToast } from '@/framework/overlays/toasts'
import { openDocumentPicker, type PickedDocument } from '@/platform/documents'
import { files } from '@/platform/files'

export async function pickDocument(endings: string[] = []): Promise<PickedDocument | null> {
  const picked = await openDocumentPicker(endings)
  if (!picked) return null
  const ending = picked.name.replace(/^.*\./, '').toLowerCase()
  const isWanted = !endings.length || endings.includes(ending)
  if (isWanted && picked.size) return picked
  showToast(isWanted ? '文件是空的，请重新选择' : `请选择${endings.join('、')}文件`)
  files.remove(picked.path)
  return null
}
