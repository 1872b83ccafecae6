import { randomNumbers } from '@/config/testing/random-numbers'

// A clinician's day of video calls, second by second: who is in which tab, who speaks, and where the clinician is.

export type Deed =
  /** The clinician joins the patient's call, in a new tab or in that of the last one. */
  | { does: 'join'; patient: number; inLastTab: boolean; overlooksOfferFor: number }
  /** They talk with each other. Pauses are shorter than half a minute. */
  | { does: 'talk'; seconds: number }
  /** Only the clinician speaks. */
  | { does: 'explain'; seconds: number }
  /** Nobody speaks: the patient is late, fills in a form, or is examined. */
  | { does: 'be silent'; seconds: number }
  /** The next patient waits already, or nobody yet. "Five minutes more." */
  | {
      does: 'look at the next'
      isThere: boolean
      seconds: number
      isPaused: boolean
      resumesFor: number | null
    }
  /** They are called, or heard from their tab, while the clinician is with this one. */
  | { does: 'talk beside the next'; seconds: number }
  /** The call broke off, or its link is clicked a second time. */
  | { does: 'join again'; in: (typeof WAYS_BACK)[number] }
  | { does: 'stop the worker' | 'update the extension' | 'load the page again' }
  /** The clinician forgets to end the session, to close the tab, or both. */
  | { does: 'say goodbye'; endsSession: boolean; closesTab: boolean; pauseSeconds: number }

const WAYS_BACK = ['its tab', 'a new tab', 'a second tab'] as const

export const PLATFORMS = [
  'Meet',
  'Teams',
  'Teams and its older links',
  'RingCentral',
  'Webex',
  'a room for all',
] as const
export type Platform = (typeof PLATFORMS)[number]

export function randomDay(seed: number, platform: Platform): Deed[] {
  const random = randomNumbers(seed)
  const isTrue = (oneIn = 2) => random(oneIn) === 0
  const seconds = (least: number, most: number) => least + random(most - least)

  const happenings: (() => Deed)[] = [
    () => ({ does: 'explain', seconds: seconds(20, 200) }),
    () => ({ does: 'be silent', seconds: seconds(20, 280) }),
    () => ({ does: 'join again', in: WAYS_BACK.at(random(3)) ?? 'its tab' }),
    () => ({ does: isTrue() ? 'stop the worker' : 'update the extension' }),
    () => ({ does: 'load the page again' }),
  ]
  if (platform !== 'a room for all') {
    happenings.push(
      () => ({
        does: 'look at the next',
        isThere: isTrue(),
        seconds: seconds(5, 120),
        isPaused: isTrue(4),
        resumesFor: isTrue(3) ? seconds(0, 120) : null,
      }),
      () => ({ does: 'talk beside the next', seconds: seconds(20, 90) }),
    )
  }
  const visit = (patient: number): Deed[] => [
    { does: 'join', patient, inLastTab: isTrue(), overlooksOfferFor: isTrue(5) ? seconds(20, 200) : 0 },
    { does: 'talk', seconds: seconds(20, 60) },
    ...Array.from({ length: random(4) }, (): Deed[] => [
      happenings.at(random(happenings.length))?.() ?? { does: 'be silent', seconds: 0 },
      { does: 'talk', seconds: seconds(10, 90) },
    ]).flat(),
    {
      does: 'say goodbye',
      endsSession: !isTrue(3),
      closesTab: isTrue(),
      pauseSeconds: seconds(2, 200),
    },
  ]
  const visits = Array.from({ length: 2 + random(3) }, (_, patient) => visit(patient))
  const untilTheyCome = (): Deed[] => (isTrue(8) ? [{ does: 'be silent', seconds: seconds(300, 890) }] : [])
  return visits.flatMap((deeds) => deeds.toSpliced(1, 0, ...untilTheyCome()))
}
