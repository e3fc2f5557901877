import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import VenueSheet from './VenueSheet.vue'

/** Opens the list of venues on a sheet. Afterwards `fetchBookedZones` returns what was booked there. */
export const showVenueSheet = () => showAppBottomSheet(VenueSheet, {}, { radius: 16, bottomInset: false })
