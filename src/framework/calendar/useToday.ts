import { computed } from 'vue'
import { formatDate } from '@/data/dates'
import { minutes } from '../timing/minutes'

/** Changes at midnight. */
export const useToday = () => computed(() => (void minutes.value, formatDate(new Date())))
