/*
 * Shows the banner in the gallery in its variants and placements, with and without actions, a
 * dismiss button and a body. The examples hold no state; they share one action and one dismiss
 * object, so a change to either shows up in several banners at once.
 */
import { Banner } from '../../status/banner'
import { Button } from '../../actions/button'
import { Icons } from '../../foundations/icons'
import type { GalleryEntry } from '../entries'

/**
 * The handler does nothing, so a banner stays in view when its dismiss button is pressed and the
 * example remains complete.
 */
const dismiss = { label: 'Dismiss', onDismiss: () => {} }
/**
 * One element can stand in several places: React elements are plain descriptions, and each place
 * gets its own button.
 */
const action = (
  <Button size="sm" variant="secondary">
    Review
  </Button>
)

export const entry: GalleryEntry = {
  name: 'Banner',
  group: 'Status',
  examples: {
    // The first banner names no variant and so shows the default one. Icons are passed as
    // components, `Icons.Info` and not `<Icons.Info />`, which leaves it to the banner to render
    // them.
    Variants: () => (
      <div className="grid gap-3">
        <Banner
          title="Three sessions are ready to sign"
          description="Read them through once, then sign them together."
          icon={Icons.FileText}
          actions={action}
        />
        <Banner
          variant="info"
          title="The new template is in use"
          description="Sessions from today on are written with it."
          icon={Icons.Info}
          dismiss={dismiss}
        />
        <Banner
          variant="neutral"
          title="No patient is linked"
          description="Link one to see earlier notes beside this one."
          icon={Icons.User}
          actions={action}
          dismiss={dismiss}
        />
        <Banner
          variant="success"
          title="The note was sent"
          description="It is in the patient's record now."
          icon={Icons.Check}
        />
        <Banner
          variant="warning"
          title="Your microphone is very quiet"
          description="Move it closer, or choose another one."
          icon={Icons.MicOff}
          actions={action}
        />
        <Banner
          variant="error"
          title="The recording was interrupted"
          description="Everything until 10:42 is safe."
          icon={Icons.TriangleAlert}
          actions={action}
          dismiss={dismiss}
        />
      </div>
    ),
    'With a body': () => (
      <Banner
        variant="neutral"
        title="Two appointments match this session"
        description="Choose the one it belongs to."
        icon={Icons.Calendar}
      >
        <ul className="grid gap-1 text-sm">
          <li>09:30 Intake</li>
          <li>10:00 Follow-up</li>
        </ul>
      </Banner>
    ),
    'Compact and stacked': () => (
      <div className="flex flex-wrap items-start gap-4">
        <Banner
          placement="compact"
          variant="warning"
          className="w-full max-w-md"
          title="Consent is missing"
          description="Ask for it before you record."
          icon={Icons.ClipboardSignature}
          actions={action}
          dismiss={dismiss}
        />
        <Banner
          placement="stacked"
          className="w-64"
          title="An update is ready"
          description="It takes less than a minute."
          icon={Icons.Sparkles}
          actions={<Button size="xs">Update now</Button>}
          dismiss={dismiss}
        />
      </div>
    ),
    // The box is `relative` and has a fixed height, so that a banner positioned absolutely inside
    // it is placed against the box and not the page. Such a banner adds no height of its own, and
    // without `h-48` the box would collapse.
    Floating: () => (
      <div className="relative h-48 rounded-xl border border-base-border bg-base-background-muted">
        <Banner
          placement="floating"
          title="The assistant suggests four edits"
          description="Accept them one by one or all at once."
          icon={Icons.WandSparkles}
          actions={<Button size="sm">Show edits</Button>}
        />
      </div>
    ),
  },
}
