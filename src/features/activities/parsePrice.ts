import { parseNumber } from '@/data/parsing'

/** Accepts a comma as the decimal point. */
export const parsePrice = (text: string) => parseNumber(text.replace(',', '.'))
