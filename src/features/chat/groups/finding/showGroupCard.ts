import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import type { GroupChat } from '../groupChats'
import GroupCard from './GroupCard.vue'

export const showGroupCard = (group: GroupChat, onJoined: () => unknown, { showOwner = true } = {}) =>
  showAppBottomSheet(GroupCard, { group, onJoined, showOwner }, { radius: 12 })
