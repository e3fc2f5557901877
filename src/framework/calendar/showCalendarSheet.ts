import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import type { Day } from './calendarMonths'
import CalendarSheet, { type CalendarSettings } from './CalendarSheet.vue'

/** Returns the tapped day. Undefined if the user taps none. */
export const showCalendarSheet = (settings: CalendarSettings) =>
  showAppBottomSheet<Day>(CalendarSheet, { settings }, { radius: 16 })
