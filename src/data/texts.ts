export const isBlank = (text: string | null | undefined): text is null | undefined | '' => !text?.trim()
export const isNotBlank = (text: string | null | undefined): text is string => !isBlank(text)

export const escapeRegExp = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')
