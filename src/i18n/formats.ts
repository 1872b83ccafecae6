import { enUS } from 'date-fns/locale/en-US'
import { LANGUAGE, texts } from './translate'

/** Month and weekday names, and the 12-hour clock, of every date on the screens. */
export const DATE_LOCALE = enUS

const counts = new Intl.NumberFormat(LANGUAGE)

/** A number with its digits in groups: 60,000. */
export const formatCount = (count: number) => counts.format(count)

/** The language in which the assistant is asked to answer. */
export const chatLocale = () => (texts.language.startsWith('es') ? 'es' : 'en')
