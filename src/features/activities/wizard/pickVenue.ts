import type { NamedZone } from '@/features/booking/list/venueRequests'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import VenuePickerSheet from './VenuePickerSheet.vue'

/** Returns "search" if the user wants to choose a place on the map. */
export const pickVenue = (venues: NamedZone[], chosen: NamedZone | null) =>
  showAppBottomSheet<NamedZone | 'search'>(VenuePickerSheet, { venues, chosen })
