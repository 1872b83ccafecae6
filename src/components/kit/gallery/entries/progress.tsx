/*
 * Shows the pieces that report on work: a plan card with a progress value, one without, shimmering
 * text, a failure notice and a scrolling row with faded edges. The data is fixed, so nothing
 * advances by itself.
 */
import { Button } from '../../actions/button'
import { MessageNotice } from '../../status/message-notice'
import { PlanCard, type PlanItem } from '../../status/plan-card'
import { ShimmerText } from '../../status/shimmer-text'
import { ScrollFadeArea } from '../../data/scroll-fade-area'
import type { GalleryEntry } from '../entries'

/**
 * Both plan cards draw on these steps. The second takes the first two with slice, which copies and
 * leaves this array intact, then adds a failed and a not reached step. Between them the cards show
 * five different statuses.
 */
const STEPS: PlanItem[] = [
  { label: 'Read the referral', status: 'completed' },
  { label: 'Compare the last three lab results', status: 'in_progress', detail: 'Two of three are read' },
  { label: 'Write the summary', status: 'pending' },
]

/**
 * The progress value is a fraction: 0.45 goes with the 45% in the label. Value, label and
 * valueText are written separately, so change them together.
 */
export const entry: GalleryEntry = {
  name: 'Progress, notice, fading edges',
  group: 'Status',
  examples: {
    'PlanCard with progress': () => (
      <PlanCard
        orientation="horizontal"
        title="Preparing the summary"
        progress={{ value: 0.45, label: 'About 2 min left · 45%', valueText: 'About 2 min left' }}
        items={STEPS}
      />
    ),
    'PlanCard that counts': () => (
      <div className="max-w-sm">
        <PlanCard
          title="Plan"
          isSpinning={false}
          items={[
            ...STEPS.slice(0, 2),
            { label: 'Read the letter', status: 'failed' },
            { label: 'Write the summary', status: 'not_reached' },
          ]}
        >
          <p className="py-1 text-sm">Opening the lab results</p>
        </PlanCard>
      </div>
    ),
    ShimmerText: () => <ShimmerText>Working</ShimmerText>,
    MessageNotice: () => (
      <MessageNotice
        action={
          <Button size="sm" variant="secondary">
            Try again
          </Button>
        }
      >
        The file could not be read.
      </MessageNotice>
    ),
    // A scrolling area is not focusable in every browser, so tabIndex 0 puts it in the tab order.
    // The group role gives the aria-label something to name, as a plain div has no role that takes
    // one.
    ScrollFadeArea: () => (
      <ScrollFadeArea
        orientation="horizontal"
        className="flex max-w-sm gap-2"
        tabIndex={0}
        aria-label="Weekdays"
        role="group"
      >
        {['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'].map((day) => (
          <Button key={day} size="sm" variant="chip">
            {day}
          </Button>
        ))}
      </ScrollFadeArea>
    ),
  },
}
