import { SSF } from '@e965/xlsx'
import { LITERALS, tokensOf } from './format-tokens'

/** The usual form of a day is another one on each computer: "2/1/26" is the first of February in some. */
const LOCAL_DAY = /^(?:\[\$-[^\]]*\])?m\/d\/yy(?=$|[ ;])/i
/** Years of the Islamic and other calendars, which the library counts wrong. */
const OTHER_CALENDAR = /B2|\[\$-(?:[\da-f]{2})?(?!0[019a-c]|00)[\da-f]{2}[\da-f]{4}\]/i

export function formatDay(value: number, code: string, date1904: boolean): string {
  const figures = code.replaceAll(LITERALS, '')
  // Only a span of time can be below zero.
  if (value < 0) return /[yd]/i.test(figures) ? String(value) : `-${formatDay(-value, code, date1904)}`
  const known = tokensOf(code).map((token, index, { [index - 1]: before = '', [index + 1]: next }) => {
    // The library doesn't know the dots of "dd.mm.yyyy", and would write the month first.
    const isDot = token === '.' && /^[dmyhs\]]$/i.test(before) && next !== '0'
    return isDot || /^(?![abdeghmpsy上下午])\p{L}$/iu.test(token) ? `\\${token}` : token
  })
  const local = OTHER_CALENDAR.test(code) ? 'd mmm yyyy' : known.join('').replace(LOCAL_DAY, 'd mmm yyyy')
  // Times that were added up may lack a trifle: the library would show noon as midnight. But a second before midnight is
  // still of its day.
  const [, decimals = ''] = /s\]?\.(0+)/i.exec(figures) ?? []
  const perDay = 86_400 * 10 ** (/[hs]/i.test(figures) ? decimals.length : 3)
  const time = Math.round(value * perDay) / perDay
  try {
    return SSF.format(local, time, { date1904 })
  } catch {
    return SSF.format('d mmm yyyy h:mm', time, { date1904 })
  }
}
