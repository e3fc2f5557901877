import { openActivities } from '@/features/activities/routes'
import { currentCommunity } from '@/shared/community/currentCommunity'

export const CommunityActivityKind = { activity: 3, communityDay: 4 } as const

const openAllOf = (businessType: number) => openActivities({ communityId: currentCommunity.id, businessType })
export const openCommunityActivities = () => openAllOf(CommunityActivityKind.activity)
export const openCommunityDays = () => openAllOf(CommunityActivityKind.communityDay)
