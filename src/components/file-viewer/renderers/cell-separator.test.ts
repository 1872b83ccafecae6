import { expect, test } from 'vitest'
import { cellSeparatorOf } from './cell-separator'

test.each([
  ['Laboratory report\nTest;Result;Unit\nGlucose;5,4;mmol/l', ';'],
  ['Report, Helen Marsh\nTest;Result;Unit\nGlucose;5,4;mmol/l', ';'],
  ['Morning;Evening\n5,4;6,1\n5,2;6,3\n5,0;6,0', ';'],
  ['Report, of today\nTest\tResult\nGlucose\t5,4', '\t'],
  ['"Test; full, name",Result\n"Glucose; fasting",5', ','],
  ['Notes\n"one;\ntwo;\nthree;",5\n"four",6', ','],
  ['<5,Result\n6,ok', ','],
  ['Height 5\'10"\nTest;Result\nGlucose;5,4', ';'],
])('the cells of %j are parted by %j', (text, separator) => {
  expect(cellSeparatorOf(text)).toBe(separator)
})
