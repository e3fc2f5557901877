import { computed } from 'vue'
import { formatDate } from '@/data/values'
import { minutes } from '../timing/minutes'

/** The day that it is, also for a page that stays open past midnight. */
export const useToday = () => computed(() => (void minutes.value, formatDate(new Date())))
