import type { NamedZone } from '@/booking/list/venueRequests'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import VenuePickerSheet from './VenuePickerSheet.vue'

export const searchOnMap = 'search'

/** Lets a venue be chosen by its name; gives `searchOnMap` when none of them is the right one. */
export const pickVenue = (venues: NamedZone[], chosen: NamedZone | null) =>
  showAppBottomSheet<NamedZone | typeof searchOnMap>(VenuePickerSheet, { venues, chosen })
