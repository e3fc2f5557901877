const letters =
  '·・ー_0-9０-９a-zA-Zａ-ｚＡ-Ｚぁ-んァ-ン一-龠ᄀ-ᇿ가-힣áàãâéêíóôõúüçÁÀÃÂÉÊÍÓÔÕÚÜÇء-ي\\u0e00-\\u0e7f'
const addressPart = '[-a-zA-Z0-9@:%._+~#?&/=]'
const link = `(?:https?://)?(?:www\\.)?${addressPart}{1,256}\\.[a-z]{2,6}\\b${addressPart}*`

interface Wanted {
  mentions?: boolean
  links?: boolean
}

/** A topic such as "#春天" starts a line or follows white space, which is part of the match. */
export function topicPattern({ mentions = true, links = true }: Wanted = {}) {
  const word = `(?!\\n)(?:^|\\s)${mentions ? '[#@]' : '#'}[${letters}]+`
  return new RegExp(links ? `${word}|${link}` : word, 'gm')
}

/** Splits a text. Pieces with an odd index are topics, mentions and links. */
export const splitTopics = (text: string, wanted?: Wanted) =>
  text.split(new RegExp(`(${topicPattern(wanted).source})`, 'm'))
