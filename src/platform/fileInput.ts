/** The browser would garbage-collect an element without references, and its files would never arrive. */
const open = new Set<HTMLInputElement>()

export const chooseFiles = (accept: string, multiple = false) =>
  new Promise<File[] | null>((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple })
    const end = (files: File[] | null) => {
      open.delete(input)
      resolve(files)
    }
    input.addEventListener('change', () => end([...input.files!]))
    input.addEventListener('cancel', () => end(null))
    open.add(input)
    input.click()
  })
