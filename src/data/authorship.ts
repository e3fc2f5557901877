import { each, id, lenient, text } from './records'

/** Who made a record and who changed it last: the server notes that on almost all of them. */
export const authorship = {
  createTime: text,
  createUserId: id,
  createUserName: text,
  updateTime: text,
  updateUserId: id,
  updateUserName: text,
}

/** The same from a service that mixes numbers and texts. */
export const lenientAuthorship = each(
  lenient(text),
  ...(Object.keys(authorship) as (keyof typeof authorship)[]),
)
