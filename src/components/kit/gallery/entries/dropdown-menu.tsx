/*
 * Shows three menus in one row: items with a title and description, a compact list of actions, and
 * one with the sidebar appearance. Each is a component of its own, so the state of the middle one
 * stays out of the other two. The menus leave their open state to the dropdown component. Plain
 * items have no select handlers, so only the checkbox and switch items change anything held here.
 */
import { useState } from 'react'
import { Button } from '../../actions/button'
import { DropdownMenu } from '../../overlays/dropdown-menu'
import { Icons } from '../../foundations/icons'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'DropdownMenu',
  group: 'Overlays',
  examples: {
    'Two lines, compact, sidebar': () => (
      <Row>
        <StartMenu />
        <ActionsMenu />
        <UserMenu />
      </Row>
    ),
  },
}

/**
 * Items here are built from a leading slot for the icon and a content slot for title and
 * description, where the compact menu puts icon and text straight into the item. The first item is
 * marked selected by a fixed prop, so choosing another doesn't move the mark. The last is locked
 * and carries its own `lockedLabel`.
 */
function StartMenu() {
  return (
    <DropdownMenu.Root modal={false}>
      <DropdownMenu.Trigger asChild>
        <Button SuffixIcon={<Icons.ChevronDown />}>Start session</Button>
      </DropdownMenu.Trigger>
      <DropdownMenu.Content align="start" className="w-80">
        <DropdownMenu.Label>Where is the patient?</DropdownMenu.Label>
        <DropdownMenu.Item selected>
          <DropdownMenu.ItemLeading>
            <Icons.Mic />
          </DropdownMenu.ItemLeading>
          <DropdownMenu.ItemContent>
            <DropdownMenu.ItemTitle>In the room</DropdownMenu.ItemTitle>
            <DropdownMenu.ItemDescription>Record with this device</DropdownMenu.ItemDescription>
          </DropdownMenu.ItemContent>
        </DropdownMenu.Item>
        <DropdownMenu.Item>
          <DropdownMenu.ItemLeading>
            <Icons.Video />
          </DropdownMenu.ItemLeading>
          <DropdownMenu.ItemContent>
            <DropdownMenu.ItemTitle>On a video call</DropdownMenu.ItemTitle>
            <DropdownMenu.ItemDescription>Record both sides of the call</DropdownMenu.ItemDescription>
          </DropdownMenu.ItemContent>
        </DropdownMenu.Item>
        <DropdownMenu.Item isLocked lockedLabel="Desktop">
          <DropdownMenu.ItemLeading>
            <Icons.Keyboard />
          </DropdownMenu.ItemLeading>
          <DropdownMenu.ItemContent>
            <DropdownMenu.ItemTitle>Dictate</DropdownMenu.ItemTitle>
            <DropdownMenu.ItemDescription>Into any application</DropdownMenu.ItemDescription>
          </DropdownMenu.ItemContent>
        </DropdownMenu.Item>
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}

/**
 * Covers the kinds of item a menu can hold: plain, disabled, a submenu, a checkbox, a switch and a
 * destructive one. The trigger shows only an icon, so `aria-label` is what gives it a name.
 */
function ActionsMenu() {
  // Both toggles are controlled: the item reports the new value and the setter stores it, so
  // without `onCheckedChange` they would stay as they are. Starting one on and the other off shows
  // both looks at once.
  const [isPinned, setPinned] = useState(true)
  const [isQuiet, setQuiet] = useState(false)
  return (
    <DropdownMenu.Root modal={false}>
      <DropdownMenu.Trigger asChild>
        <Button variant="secondary" PrefixIcon={<Icons.MoreHorizontal />} aria-label="More actions" />
      </DropdownMenu.Trigger>
      <DropdownMenu.Content align="start" density="compact">
        <DropdownMenu.Item>
          <Icons.Pencil /> Rename
        </DropdownMenu.Item>
        <DropdownMenu.Item disabled>
          <Icons.Download /> Download
        </DropdownMenu.Item>
        <DropdownMenu.Sub>
          <DropdownMenu.SubTrigger>
            <Icons.Languages /> Translate
          </DropdownMenu.SubTrigger>
          <DropdownMenu.SubContent>
            <DropdownMenu.Item>English</DropdownMenu.Item>
            <DropdownMenu.Item>Spanish</DropdownMenu.Item>
          </DropdownMenu.SubContent>
        </DropdownMenu.Sub>
        <DropdownMenu.Separator />
        <DropdownMenu.CheckboxItem checked={isPinned} onCheckedChange={setPinned}>
          Pinned
        </DropdownMenu.CheckboxItem>
        <DropdownMenu.SwitchItem checked={isQuiet} onCheckedChange={setQuiet}>
          Quiet mode
        </DropdownMenu.SwitchItem>
        <DropdownMenu.Separator />
        <DropdownMenu.Item variant="destructive">
          <Icons.Trash /> Delete
        </DropdownMenu.Item>
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}

/**
 * The label sets `casing="sentence"` because it holds an email address rather than a heading. The
 * icons carry a small top margin that the compact menu's icons don't need.
 */
function UserMenu() {
  return (
    <DropdownMenu.Root modal={false}>
      <DropdownMenu.Trigger asChild>
        <Button variant="tertiary">Dr. Okafor</Button>
      </DropdownMenu.Trigger>
      <DropdownMenu.Content align="start" appearance="sidebar">
        <DropdownMenu.Label casing="sentence">okafor@example.com</DropdownMenu.Label>
        <DropdownMenu.Item>
          <Icons.Settings className="mt-1" /> Settings
        </DropdownMenu.Item>
        <DropdownMenu.Item>
          <Icons.LogOut className="mt-1" /> Sign out
        </DropdownMenu.Item>
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}
