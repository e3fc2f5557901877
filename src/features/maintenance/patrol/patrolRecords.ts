import { lenientAuthorship } from '@/data/authorship'
import { each, lenient, lenientList, record, text, whole, type RecordOf } from '@/data/records'
import { RemoteMediaItem } from '@/media/grids/mediaItems'

/** The server joins the items of a list with commas. */
export const textsOf = (joined: string | null) => (joined ? joined.split(',') : [])
export const picturesOf = (joined: string | null) => textsOf(joined).map((url) => new RemoteMediaItem(url))

/** A point of a patrol with its result. */
export const InspectionResult = record({
  ...lenientAuthorship,
  ...each(
    lenient(text),
    /** The ticked items of `pointContent`. */
    'content',
    'filePath',
    'id',
    'missionId',
    'planId',
    'planName',
    'pointName',
    'pointNo',
    'pointContent',
    'remark',
  ),
  /** A `PointState`. Null until there is a result. */
  state: lenient(whole),
  way: lenient(whole),
})
export type InspectionResult = RecordOf<typeof InspectionResult>

/** A patrol, which covers the points of a plan once. */
export const InspectionMission = record({
  ...lenientAuthorship,
  ...each(
    lenient(text),
    'dueStartTime',
    'dueEndTime',
    'endTime',
    'id',
    'planId',
    'planName',
    'cycle',
    'remark',
    'startTime',
    'takeTime',
    'userGroupId',
    'userGroupName',
  ),
  ...each(lenient(whole), 'execResult', 'state', 'timeoutProcess'),
  inspectionResultVOList: lenientList(InspectionResult),
})
export type InspectionMission = RecordOf<typeof InspectionMission>

/** A fault at a point, and its correction. */
export const InspectionRectify = record({
  ...lenientAuthorship,
  ...each(
    lenient(text),
    'chargeId',
    'chargeName',
    'filePath',
    'id',
    'planName',
    'pointName',
    'pointNo',
    'remark',
    'resultContent',
    'resultFilePath',
    'resultId',
    'resultRemark',
    'userId',
    'userName',
  ),
  ...each(lenient(whole), 'auditState', 'state'),
})
export type InspectionRectify = RecordOf<typeof InspectionRectify>
