import { each, id, lenient, text } from './records'

export const authorship = {
  createTime: text,
  createUserId: id,
  createUserName: text,
  updateTime: text,
  updateUserId: id,
  updateUserName: text,
}

/** For services that mix numbers and strings. */
export const lenientAuthorship = each(
  lenient(text),
  ...(Object.keys(authorship) as (keyof typeof authorship)[]),
)
