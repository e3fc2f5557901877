import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import VenueSheet from './VenueSheet.vue'

/** Lets a venue be found and booked without leaving the page. What was booked is among `fetchBookedZones` then. */
export const showVenueSheet = () => showAppBottomSheet(VenueSheet, {}, { radius: 16, bottomInset: false })
