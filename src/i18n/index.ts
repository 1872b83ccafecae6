import './validation-messages'

export { chatLocale, DATE_LOCALE, formatCount } from './formats'
export { I18nProvider } from './provider'
export { RichText } from './rich-text'
export type { TextKey } from './text-key'
export { t, type Translate } from './translate'
