import type { Editor } from '@tiptap/react'
import { focusText } from '../focus-text'
import { startMention } from '../mention/start-mention'
import { AddContextMenu, type AddContextMenuProps } from './add-context-menu'
import { ModeChip } from './mode-chip'
import { useChatModeToggles, type ChatModes } from './use-chat-mode-toggles'

type ComposerToolsProps = Pick<
  AddContextMenuProps,
  'onAttach' | 'isAttachDisabled' | 'attachHint' | 'className'
> & {
  editor: Editor
  chatModes: ChatModes
  isMentionAllowed: boolean
}

/** What goes with a message beside its text, and the modes that are on. */
export function ComposerTools({ editor, chatModes, isMentionAllowed, ...menu }: ComposerToolsProps) {
  const modes = useChatModeToggles(chatModes)
  const returnToText = () => focusText(editor)
  return (
    <>
      <AddContextMenu
        {...menu}
        modes={modes}
        onAddPatient={isMentionAllowed ? () => startMention(editor) : undefined}
        onReturnToText={returnToText}
      />
      {modes
        .filter(({ isOn }) => isOn)
        .map(({ key, turnOff, ...mode }) => (
          <ModeChip
            key={key}
            {...mode}
            turnOff={() => {
              turnOff()
              returnToText()
            }}
          />
        ))}
    </>
  )
}
