/*
 * Shows the page header with its full set of parts, and again with an icon action kept on the
 * title's line on mobile. Both examples are static and share one back button.
 */
import { Button } from '../../actions/button'
import { IconButton } from '../../actions/icon-button'
import { Icons } from '../../foundations/icons'
import { PageHeader } from '../../data/page-header'
import type { GalleryEntry } from '../entries'

/**
 * A React element is an immutable description, so one constant can be rendered in both headers. It
 * has no click handler and goes nowhere.
 */
const back = <IconButton icon={<Icons.ArrowLeft />} aria-label="Back" />

export const entry: GalleryEntry = {
  name: 'PageHeader',
  group: 'Data',
  examples: {
    'With everything': () => (
      <PageHeader
        title="Patients"
        subtitle="Everyone in your care, most recent first."
        back={back}
        action={<Button PrefixIcon={<Icons.Plus />}>New patient</Button>}
      />
    ),
    'Action on the same line': () => (
      <PageHeader
        title="Sessions"
        subtitle="The last 30 days"
        subtitleVisibility="always"
        back={back}
        backVisibility="mobile"
        mobileAction="inline"
        action={<IconButton variant="primary" icon={<Icons.Mic />} aria-label="Start session" />}
      />
    ),
  },
}
