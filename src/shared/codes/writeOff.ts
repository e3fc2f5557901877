import { any, id, text, whole } from '@/data/records'

/** When and by whom an order was used, as the server notes it on every kind that has a code. */
export const writeOff = {
  writeOffFrom: whole,
  writeOffNum: whole,
  writeOffStatus: whole,
  writeOffTime: any,
  writeOffUserId: id,
  writeOffUserName: text,
}
