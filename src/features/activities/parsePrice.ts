import { parseDouble } from '@/data/values'

/** The price that an organiser has typed. A comma counts as the decimal point. */
export const parsePrice = (text: string) => parseDouble(text.replace(',', '.'))
