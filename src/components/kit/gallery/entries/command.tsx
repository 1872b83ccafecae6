/*
 * Shows a command list with two headed groups, a separator, a shortcut hint and a disabled item.
 * The entry passes no search state and no select handlers, so filtering is left to the component
 * and choosing an item has no effect here. `Command.Empty` sits beside the groups with the text
 * for a search that matches nothing. The root's classes give it a border, shadow and limited
 * width, as it stands in the page here without a dialog around it.
 */
import { Command } from '../../overlays/command'
import { Icons } from '../../foundations/icons'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'Command',
  group: 'Overlays',
  examples: {
    'Filter as you type': () => (
      <Command.Root label="Search" className="h-auto max-w-md border border-base-border shadow-md">
        <Command.Input placeholder="Search chats and patients" />
        <Command.List>
          <Command.Empty>Nothing found</Command.Empty>
          <Command.Group heading="Today">
            <Command.Item>
              <Icons.MessageCircle /> Sleep over the last three visits
            </Command.Item>
            <Command.Item>
              <Icons.MessageCircle /> Draft a letter to the school
            </Command.Item>
          </Command.Group>
          <Command.Separator />
          <Command.Group heading="Patients">
            <Command.Item>
              <Icons.User /> Maya Lindqvist <Command.Shortcut>Enter</Command.Shortcut>
            </Command.Item>
            <Command.Item disabled>
              <Icons.User /> Tomás Reyes
            </Command.Item>
          </Command.Group>
        </Command.List>
      </Command.Root>
    ),
  },
}
