import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import type { GroupChat } from '../groupChats'
import GroupCard from './GroupCard.vue'

/** Shows a group on a sheet. Who owns it goes without saying in a list of one person's groups. */
export const showGroupCard = (group: GroupChat, onJoined: () => unknown, { showOwner = true } = {}) =>
  showAppBottomSheet(GroupCard, { group, onJoined, showOwner }, { radius: 12 })
