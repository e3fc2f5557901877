import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import VenueSheet from './VenueSheet.vue'

export const showVenueSheet = () => showAppBottomSheet(VenueSheet, {}, { radius: 16, bottomInset: false })
