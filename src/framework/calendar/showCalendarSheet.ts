import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import type { Day } from './calendarMonths'
import CalendarSheet, { type CalendarSettings } from './CalendarSheet.vue'

/** Lets a day be chosen from the months between two days. Gives the day that was tapped and confirmed, or nothing. */
export const showCalendarSheet = (settings: CalendarSettings) =>
  showAppBottomSheet<Day>(CalendarSheet, { settings }, { radius: 16 })
