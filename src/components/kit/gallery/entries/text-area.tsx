/*
 * Shows the multi-line text field in two sizes, in its bare and ghost variants, and invalid or
 * disabled. The fields are uncontrolled, so typed text stays in them without any state here.
 */
import { TextArea } from '../../text/text-area'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'TextArea',
  group: 'Text',
  examples: {
    // The first field sets neither size nor rows and so shows the defaults. Placeholders disappear
    // on typing, which is why each field also has an aria-label.
    Sizes: () => (
      <div className="grid max-w-lg gap-3">
        <TextArea aria-label="Memory" placeholder="What should we remember about this patient?" />
        <TextArea aria-label="Reason" size="sm" rows={2} defaultValue="Follow-up on blood pressure." />
      </div>
    ),
    'Bare and ghost': () => (
      <div className="grid max-w-lg gap-4">
        <TextArea aria-label="Message" variant="bare" size="sm" rows={1} placeholder="Write a message" />
        <TextArea
          aria-label="Plan"
          variant="ghost"
          rows={2}
          defaultValue="Continue lisinopril 10 mg daily."
        />
      </div>
    ),
    'Invalid, disabled': () => (
      <div className="grid max-w-lg gap-3">
        <TextArea aria-label="Invalid" size="sm" rows={2} aria-invalid defaultValue="Too short" />
        <TextArea aria-label="Disabled" size="sm" rows={2} disabled defaultValue="Signed off" />
      </div>
    ),
  },
}
