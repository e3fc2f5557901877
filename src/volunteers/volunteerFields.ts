import { lenient, text, whole } from '@/data/records'

/** The volunteer service doesn't always keep to the kinds of its values. */
export const words = lenient(text)
export const number = lenient(whole)
