/**
 * Holds a small fixed set of health articles, each cut down to short statements, with a flag that
 * tells curated ones from the rest.
 */
type Article = {
  /**
   * Lowercase words joined by hyphens. It has to stay distinct within `LIBRARY`, or two articles
   * could not be told apart by it.
   */
  slug: string
  title: string
  /** Checked by people who know the field. */
  isCurated: boolean
  /**
   * One claim a string, readable without its neighbours. The 20 mmHg limit fits the follow-up
   * visit, where 128 falls to 106, a drop of 22.
   */
  statements: string[]
}

/** What the assistant finds outside the practice. Each article has a page of its own on the local site. */
export const LIBRARY: Article[] = [
  {
    slug: 'orthostatic-hypotension',
    title: 'Orthostatic hypotension: how to measure it',
    isCurated: true,
    statements: [
      'Measure the blood pressure after five minutes of rest, then after one and after three minutes of standing.',
      'A fall of 20 mmHg systolic or 10 mmHg diastolic within three minutes of standing counts as orthostatic hypotension.',
      'Dizziness on standing raises the risk of falls, above all in older people.',
    ],
  },
  {
    slug: 'pain-relief-and-blood-pressure',
    title: 'Pain relief for people with high blood pressure',
    isCurated: true,
    statements: [
      'Ibuprofen and related drugs can raise the blood pressure.',
      'Together with an ACE inhibitor and a diuretic, ibuprofen can harm the kidneys.',
    ],
  },
  {
    slug: 'long-term-blood-sugar',
    title: 'Diabetes: what HbA1c says',
    isCurated: true,
    statements: ['HbA1c reflects the average blood sugar of the last two to three months.'],
  },
  {
    slug: 'sleeping-better',
    title: 'Sleeping better without tablets',
    isCurated: false,
    statements: ['Getting up at the same time every day helps to sleep regularly.'],
  },
]
