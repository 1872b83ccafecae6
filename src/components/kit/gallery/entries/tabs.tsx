/*
 * Shows the tabs underlined, segmented, and segmented in a small size. The three differ only in
 * the look that Example passes on to the root; the tabs and panels are the same.
 */
import type { ComponentProps } from 'react'
import { Icons } from '../../foundations/icons'
import { Tabs } from '../../data/tabs'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'Tabs',
  group: 'Data',
  examples: {
    Underline: () => <Example label="Visit" />,
    Segmented: () => <Example label="Visit, segmented" variant="segmented" />,
    'Segmented, small': () => <Example label="Visit, small" variant="segmented" size="sm" />,
  },
}

type ExampleProps = Pick<ComponentProps<typeof Tabs.Root>, 'variant' | 'size'> & { label: string }

/**
 * The value links a trigger to its panel, and "note" must match both to be open at first. "files"
 * has no panel, which works because its trigger is disabled. forceMount keeps the transcript panel
 * mounted while another tab is open.
 */
function Example({ label, ...look }: ExampleProps) {
  return (
    <Tabs.Root defaultValue="note" {...look}>
      <Tabs.List aria-label={label}>
        <Tabs.Trigger value="note">
          <Icons.FileText />
          Note
        </Tabs.Trigger>
        <Tabs.Trigger value="transcript">Transcript</Tabs.Trigger>
        <Tabs.Trigger value="files" disabled>
          Files
        </Tabs.Trigger>
      </Tabs.List>
      <Tabs.Content value="note" className="text-sm">
        The patient reports three weeks of headaches.
      </Tabs.Content>
      <Tabs.Content value="transcript" forceMount className="text-sm">
        Good morning, what brings you in?
      </Tabs.Content>
    </Tabs.Root>
  )
}
