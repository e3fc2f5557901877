import { chooseFiles } from './fileInput'
import { files } from './files'
import { standIn } from './standIn'

/** A file of any kind that the user has chosen. */
export interface PickedDocument {
  path: string
  name: string
  /** In bytes. */
  size: number
}

const { answer } = standIn('documents', {})

/** By the endings of their names, as "pdf"; any file where none are given. None when the user backs out. */
export async function openDocumentPicker(endings: string[] = []): Promise<PickedDocument | null> {
  const accept = endings.map((ending) => `.${ending}`).join()
  const chosen = await answer('openDocumentPicker', () => chooseFiles(accept))
  if (!chosen?.length) return null
  const [{ name, size }] = chosen
  return { path: files.add(chosen[0], name), name, size }
}
