import { enumeration, valuedEnumeration, type MemberOf } from '@/data/enumeration'

// Of the page framework.

export const QVLoadingStatus = enumeration('QVLoadingStatus', 'loading', 'completed', 'failed')
export type QVLoadingStatus = MemberOf<typeof QVLoadingStatus>

export const QVScrollViewState = enumeration(
  'QVScrollViewState',
  'inactive',
  'initializing',
  'refreshing',
  'refreshingEmpty',
  'silentRefreshing',
  'loading',
  'silentLoading',
  'noResult',
  'noMore',
  'noMoreFirst',
  'error',
  'networkError',
  'loadError',
)
export type QVScrollViewState = MemberOf<typeof QVScrollViewState>

export const QVRefreshState = enumeration(
  'QVRefreshState',
  'inactive',
  'drag',
  'armed',
  'refresh',
  'refreshed',
  'done',
)
export type QVRefreshState = MemberOf<typeof QVRefreshState>

export const QVButtonType = enumeration('QVButtonType', 'primary', 'secondary', 'simple')
export type QVButtonType = MemberOf<typeof QVButtonType>

export const QVImageType = enumeration(
  'QVImageType',
  'network',
  'decoration',
  'file',
  'asset',
  'base64',
  'none',
)
export type QVImageType = MemberOf<typeof QVImageType>

// Of the app, with the values that the server knows them by.

export const BannerListType = valuedEnumeration('BannerListType', {
  rest: 1,
  mall: 2,
  posts: 4,
  zone: 5,
  community: 6,
})
export const TopicTagType = valuedEnumeration('TopicTagType', { activity: 2 })
export const MaintenanceType = valuedEnumeration('MaintenanceType', {
  patrol: 0,
  correct: 1,
  repair: 2,
  upkeep: 3,
})
export const CouponBizType = valuedEnumeration('CouponBizType', {
  activity: '1',
  scenic: '2',
  restaurant: '5',
})
export type CouponBizType = MemberOf<typeof CouponBizType>
export const DeliveryType = valuedEnumeration('DeliveryType', {
  pickup: { label: '自提', value: 0 },
  express: { label: '快递', value: 1 },
})
export const SMSCodeType = valuedEnumeration('SMSCodeType', {
  login: 'login',
  bindMobile: 'addMobile',
  changeMobile: 'changeMobile',
})
export const SchoolDetailType = valuedEnumeration('SchoolDetailType', {
  course: '0',
  teacher: '1',
  myCourse: '2',
})

/** The member that the server's value stands for, as a number or in a text. */
export const parseMaintenanceType = (value: unknown) =>
  /^[0-3]$/.test(String(value)) ? Object.values(MaintenanceType)[Number(value)] : null

export const parseTopicTagType = (value: unknown) => (value === 2 ? TopicTagType.activity : null)

// Of the app, without values.

export const ThirdPlatform = enumeration('ThirdPlatform', 'wechat', 'apple', 'qq')
export type ThirdPlatform = MemberOf<typeof ThirdPlatform>

export const CallProtocolType = enumeration(
  'CallProtocolType',
  'unknown',
  'send',
  'accept',
  'reject',
  'cancel',
  'hangup',
  'timeout',
  'lineBusy',
  'switchToAudio',
  'switchToAudioConfirm',
)
export const CallStreamMediaType = enumeration('CallStreamMediaType', 'unknown', 'audio', 'video')
export const CallParticipantType = enumeration('CallParticipantType', 'unknown', 'c2c', 'group')
export const CallParticipantRole = enumeration('CallParticipantRole', 'unknown', 'caller', 'callee')
export const CallMessageDirection = enumeration('CallMessageDirection', 'incoming', 'outcoming')
export const DropMenuStatus = enumeration('DropMenuStatus', 'hidden', 'visible')
export const PlayActivityPageViewCellType = enumeration(
  'PlayActivityPageViewCellType',
  'normal',
  'myJoin',
  'myCreated',
)
export const PageExpandState = enumeration('PageExpandState', 'NotExpand', 'Expanding', 'Expanded')
export const AppBarBackWidgetType = enumeration('AppBarBackWidgetType', 'dark', 'light')
export const CustomButtonType = enumeration('CustomButtonType', 'borderless')
export const CustomButtonSize = enumeration('CustomButtonSize', 'medium')
export const CustomButtonShape = enumeration('CustomButtonShape', 'stadium')
export const ShakeAnimationType = enumeration('ShakeAnimationType', 'leftRightShake')
export const TagWidgetColorTheme = enumeration('TagWidgetColorTheme', 'red', 'blue', 'green', 'gray', 'black')
export const PhotoLibraryType = enumeration('PhotoLibraryType', 'common', 'photo', 'video')
