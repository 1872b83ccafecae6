/*
 * Builds the fixed input of the answer page: one long Markdown text that mixes headings, emphasis,
 * links, bracketed markers, nested lists and tables, and a row of chart blocks. Everything is
 * computed from indexes, so each run draws the same content.
 */
import type { UiBlockEntry } from '@/services/assistant'

const LENGTH = 60_000
const CHARTS = 10
const DAYS = 14
const KINDS = ['line', 'bar', 'area']

const PARAGRAPH =
  'The pressure **went down** since March [a1b2c3], which fits the new dose of `lisinopril`; see [the guide](https://example.org) for what to watch. It was taken twice a day [d4e5f6].'
const TABLE =
  '| Drug | Dose | Route | Since |\n| - | -: | - | - |\n| Lisinopril | 10 mg | oral | 2031-01-01 |\n| Metformin | 500 mg | oral | 2030-11-20 |'

const chapter = (number: number) =>
  [
    `## Session ${number}`,
    PARAGRAPH,
    '- Keep 10 mg [a1b2c3]\n- Measure twice a day\n  - before breakfast\n- Call when dizzy',
    number % 3 === 0 ? TABLE : PARAGRAPH,
  ].join('\n\n')

/**
 * Each chapter is longer than 300 characters, so 200 of them exceed 60,000 and the slice cuts the
 * text to exactly that length.
 */
export const LONG_ANSWER = Array.from({ length: LENGTH / 300 }, (_, index) => chapter(index + 1))
  .join('\n\n')
  .slice(0, LENGTH)

/**
 * Kinds repeat after three, so the fourth chart is a line again. Day index 4 gives 2031-05-05 with
 * 136 - 4 + 4 = 136 over 88 - 4 + 0 = 84.
 */
export const ANSWER_CHARTS: UiBlockEntry[] = Array.from({ length: CHARTS }, (_, index) => ({
  id: `chart-${index}`,
  catalogVersion: '1',
  block: {
    type: 'Chart',
    props: {
      kind: KINDS[index % KINDS.length],
      title: `Blood pressure ${index + 1}`,
      x_key: 'day',
      series: [
        { key: 'systolic', label: 'Systolic' },
        { key: 'diastolic', label: 'Diastolic' },
      ],
      data: Array.from({ length: DAYS }, (_, day) => ({
        day: `2031-05-${String(day + 1).padStart(2, '0')}`,
        systolic: 136 - day + (day % 3) * 4,
        diastolic: 88 - day + (day % 2) * 3,
      })),
    },
  },
}))
