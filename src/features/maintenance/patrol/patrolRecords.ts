import { lenientAuthorship } from '@/data/authorship'
import { each, lenient, lenientList, record, text, whole, type RecordOf } from '@/data/records'
import { RemoteMediaItem } from '@/media/grids/mediaItems'

/** Lists of texts travel as one text, with commas. */
export const textsOf = (joined: string | null) => (joined ? joined.split(',') : [])
export const picturesOf = (joined: string | null) => textsOf(joined).map((url) => new RemoteMediaItem(url))

/** A point of a patrol with what was found there. */
export const InspectionResult = record({
  ...lenientAuthorship,
  ...each(
    lenient(text),
    /** The items that were ticked, out of `pointContent`. */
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
  /** Null until somebody has been there. */
  state: lenient(whole),
  way: lenient(whole),
})
export type InspectionResult = RecordOf<typeof InspectionResult>

/** One run of a plan over its points. */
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

/** What is to be put right at a point, and how that was done. */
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
