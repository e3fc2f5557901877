/*
 * Opens the create panel in a bottom sheet and returns that call's result.
 */
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import CreatePanel from './CreatePanel.vue'

export const showCreatePanel = () => showAppBottomSheet(CreatePanel)
