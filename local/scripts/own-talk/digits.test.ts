/*
 * Pins down which spoken numbers withDigits turns into digits.
 */
import { expect, test } from 'vitest'
import { withDigits } from './digits.ts'

// The last four stay words: "two" and "three" are below 13 with no unit behind them, and "three
// twenty" or "four five six" is no one number.
test.each([
  ['five hundred milligrams', '500 mg'],
  ['a hundred micrograms', 'a 100 µg'],
  ['from ten to twenty five milligrams', 'from 10 to 25 mg'],
  ['two point five milligrams', '2.5 mg'],
  ['one thousand two hundred and fifty units', '1250 units'],
  ['one forty five over ninety', '145/90'],
  ['one hundred thirty over eighty', '130/80'],
  ['for two weeks, three times a day', 'for two weeks, three times a day'],
  ['three twenty milligram tablets', 'three twenty milligram tablets'],
  ['four five six', 'four five six'],
  ['in nineteen eighty five', 'in nineteen eighty five'],
])('"%s" is written "%s"', (said, written) => {
  expect(withDigits(said)).toBe(written)
})
