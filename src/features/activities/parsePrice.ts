import { parseDouble } from '@/data/values'

/** Accepts a comma as the decimal point. */
export const parsePrice = (text: string) => parseDouble(text.replace(',', '.'))
