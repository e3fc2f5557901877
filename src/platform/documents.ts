import { chooseFiles } from './fileInput'
import { files } from './files'
import { standIn } from './standIn'

export interface PickedDocument {
  path: string
  name: string
  /** In bytes. */
  size: number
}

const { respond } = standIn('documents', {})

export async function openDocumentPicker(extensions: string[] = []): Promise<PickedDocument | null> {
  const accept = extensions.map((extension) => `.${extension}`).join()
  const chosen = await respond('openDocumentPicker', () => chooseFiles(accept))
  if (!chosen?.length) return null
  const [{ name, size }] = chosen
  return { path: files.add(chosen[0], name), name, size }
}
