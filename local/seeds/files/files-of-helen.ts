/*
 * Lists one patient's files in many formats, each with a function that makes its bytes. Nothing is
 * built while the list is: `make` runs when a caller wants the content. Text and PDF entries go
 * through the small helpers `text` and `pdf`, the others call the office and picture makers
 * directly.
 */
import { makePdf } from '../../core/practice/pdf.ts'
import { spreadsheetFile, wordFile } from './office.ts'
import { pngFile, tiffFile } from './pictures.ts'

/** A file with its content. Fails to be read when its name says so: `encrypted`, `corrupt` and so on. */
export type DemoFile = { name: string; pages?: number; make: () => Uint8Array }

/**
 * Lines are joined without a newline at the end, so `['']` gives a file of zero bytes.
 */
const text = (lines: string[]) => () => Buffer.from(lines.join('\n'))
/**
 * `page` is called with numbers from 1 and returns the lines of that page; `pages` is both the
 * stated count and the number really made.
 */
const pdf = (name: string, pages: number, page: (number: number) => string[]): DemoFile => ({
  name,
  pages,
  make: () => makePdf(Array.from({ length: pages }, (_, index) => page(index + 1))),
})

/**
 * The remainders vary the values without chance, so the spreadsheet and the CSV file agree after
 * every start. Mornings stay within 108 to 119 and evenings within 126 to 134: day 2 has 108 + 7 =
 * 115 and 126 + 5 = 131.
 */
const READINGS = Array.from({ length: 21 }, (_, index) => ({
  day: `Day ${index + 1}`,
  morning: 108 + ((index * 7) % 12),
  evening: 126 + ((index * 5) % 9),
}))

const LAB_VALUES = [
  'Creatinine 0.9 mg/dL',
  'Potassium 4.2 mmol/L',
  'Sodium 139 mmol/L',
  'LDL cholesterol 118 mg/dL',
]

/** A knee from the front: two bones with the joint between them. */
const KNEE = {
  width: 600,
  height: 800,
  at: (x: number, y: number) => {
    const joint = Math.abs(y - 400)
    // Half the width of the bone, which flares towards the joint: 70 + 9000 / 180 = 120 at 90 rows
    // from it, about 88 at the top edge.
    const half = 70 + 9_000 / (joint + 90)
    const isBone = joint > 9 && Math.abs(x - 300) < half
    // Bone brightens from 150 in the middle to just under 220 at its edge. The rows 391 to 409 are
    // never bone, which leaves the dark gap of the joint.
    return isBone ? 150 + 70 * (Math.abs(x - 300) / half) : 25 + 20 * Math.cos((x - 300) / 180)
  },
}

const CARD = {
  width: 420,
  height: 260,
  // A dark stripe near the top, then five grey bars of 8 rows each, starting at rows 120, 150,
  // 180, 210 and 240, on a light ground.
  at: (x: number, y: number) =>
    y > 60 && y < 80 ? 40 : y > 110 && y % 30 < 8 && x > 30 && x < 300 ? 90 : 235,
}

export const FILES_OF_HELEN: DemoFile[] = [
  pdf('Laboratory results.pdf', 3, (page) => [
    `Laboratory results, page ${page} of 3`,
    '',
    'Helen Marsh',
    ...LAB_VALUES,
  ]),
  pdf('Hospital record 2019.pdf', 120, (page) => [
    `St. Brendan Hospital: record, page ${page} of 120`,
    '',
    `Day ${Math.ceil(page / 15)} of the stay. Pneumonia of the left lower lobe.`,
    'Oxygen saturation improving. Walks to the bathroom without help.',
  ]),
  {
    name: 'Referral to orthopedics.docx',
    pages: 1,
    make: () =>
      wordFile([
        '# Referral to orthopedics',
        'Dear Dr. Cole,',
        'Thank you for seeing Helen Marsh, who has had pain in the right knee for two years.',
        'She walks with a stick and sleeps badly. Acetaminophen helps for a few hours.',
        'Would an injection be worth trying before the summer?',
      ]),
  },
  {
    name: 'Home blood pressure.xlsx',
    make: () =>
      spreadsheetFile('Readings', [
        ['Day', 'Morning', 'Evening'],
        ...READINGS.map(({ day, morning, evening }) => [day, morning, evening]),
      ]),
  },
  {
    name: 'Home blood pressure.csv',
    make: text([
      'day,morning,evening',
      ...READINGS.map(({ day, morning, evening }) => `${day},${morning},${evening}`),
    ]),
  },
  {
    name: 'Call with her daughter.txt',
    pages: 1,
    make: text(['Kate called on Sunday.', 'Helen forgets lunch when she gardens.']),
  },
  {
    name: 'Questions for the visit.md',
    pages: 1,
    make: text(['# Questions', '', '- Why am I **dizzy** in the morning?', '- Can I take ibuprofen?']),
  },
  {
    name: 'Pharmacy export.json',
    make: text([JSON.stringify({ lisinopril: '20 mg', atorvastatin: '20 mg' }, null, 2)]),
  },
  { name: 'Knee X-ray.png', pages: 1, make: () => pngFile(KNEE) },
  { name: 'Insurance card.tiff', pages: 1, make: () => tiffFile(CARD) },
  pdf('Old record (encrypted).pdf', 4, () => ['Old record']),
  pdf('Scan (corrupt).pdf', 2, () => ['Scan']),
  { name: 'Notes (empty).txt', pages: 1, make: text(['']) },
  { name: 'Handwriting (unreadable).png', pages: 1, make: () => pngFile(CARD) },
  pdf('Letter from cardiology (unavailable).pdf', 2, () => ['Letter from cardiology']),
  ...['Eye clinic', 'Physiotherapy', 'Vaccinations', 'Dentist', 'Living will'].map((from) =>
    pdf(`${from}.pdf`, 2, (page) => [`${from}, page ${page} of 2`, '', 'Helen Marsh']),
  ),
]
