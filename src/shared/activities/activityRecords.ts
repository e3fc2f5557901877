import { authorship } from '@/data/authorship'
import {
  amount,
  any,
  id,
  lenient,
  list,
  readFrom,
  readOnly,
  record,
  text,
  truth,
  whole,
  type RecordOf,
} from '@/data/records'
import { LocationInfo } from '../locationInfo'

/** One sign-up for an activity. */
export const ActivityParticipant = record({
  isCheck: whole,
  orderNo: id,
  addTime: text,
  avatarUrl: text,
  refundCheckState: whole,
  nickName: text,
  price: amount,
  mobile: text,
  orderStatus: whole,
})
export type ActivityParticipant = RecordOf<typeof ActivityParticipant>

export const Activity = record({
  ...authorship,
  activityContent: text,
  activityImg: text,
  activityImgArr: list(text),
  activityName: text,
  categoryId: id,
  currentPeoples: whole,
  deadLineTime: text,
  endTime: text,
  holdingTime: text,
  id,
  indexImg: text,
  isCheck: whole,
  isCheckState: whole,
  isCourse: whole,
  isDeposit: whole,
  isHidden: whole,
  isHiddenInventory: whole,
  isHiddenJoin: whole,
  isIndexTop: whole,
  isOrderCheck: whole,
  isPartialRefund: whole,
  isRefundCheck: whole,
  isTop: whole,
  maxPeople: whole,
  minPeople: whole,
  nickName: text,
  sumPeoples: whole,
  /** The limit that the organiser has set. */
  peoples: readOnly(lenient(whole)),
  /** For one person; of a public-welfare activity the volunteer hours that it brings. */
  price: lenient(amount),
  qrCode: text,
  servicePhone: text,
  sessionId: id,
  shareImg: text,
  shopId: id,
  showState: text,
  showStateCode: lenient(whole),
  soldNum: whole,
  sort: whole,
  source: whole,
  startTime: text,
  state: whole,
  stateName: text,
  tagList: text,
  ticketId: id,
  timeFormat: text,
  userId: id,
  userList: list(ActivityParticipant),
  zoneId: id,
  zone: any,
  /** The place of the activity, out of the same object. */
  zoneInfo: readFrom('zone', LocationInfo),
  zoneName: text,
  /** 2: public welfare; 3: of a community. */
  businessType: readOnly(whole),
  orderNo: readOnly(lenient(text)),
  canCancel: readOnly(lenient(truth)),
  sessionStatusName: readOnly(lenient(text)),
  cardTypeName: readOnly(lenient(text)),
  cardDiscount: readOnly(lenient(text)),
  shareUrl: readOnly(lenient(text)),
  showTime: readOnly(lenient(text)),
  showFormatTime: lenient(text),
  publisher: any,
})
export type Activity = RecordOf<typeof Activity>

/** Voluntary work: it costs nothing, and its price is the hours that it brings. */
export const isPublicWelfare = ({ businessType }: Pick<Activity, 'businessType'>) => businessType === 2
