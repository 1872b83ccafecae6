import type { EN_TRANSLATIONS } from './locales/en'

type Leaves<Table> = {
  [Segment in keyof Table & string]: Table[Segment] extends string
    ? Segment
    : `${Segment}.${Leaves<Table[Segment]>}`
}[keyof Table & string]

type WithoutPluralForm<Key> = Key extends `${infer Asked}_${'zero' | 'one' | 'other'}` ? Asked : Key

/** The dotted path of a text; a text with plural forms is asked for without `_one` and `_other`. */
export type TextKey = WithoutPluralForm<Leaves<typeof EN_TRANSLATIONS>>
