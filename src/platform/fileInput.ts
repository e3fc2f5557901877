export const chooseFiles = (accept: string, multiple = false) =>
  new Promise<File[] | null>((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple })
    input.addEventListener('change', () => resolve([...input.files!]))
    input.addEventListener('cancel', () => resolve(null))
    input.click()
  })
