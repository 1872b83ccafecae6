import type { Editor } from '@tiptap/react'
import { useEffect, useId } from 'react'
import { getComposerText } from '@/services/assistant'
import type { ChatComposerProps } from '../composer-props'
import { OnePatientNotice, PatientChatNotice } from './mention-notice'
import { mentionOptionId, PatientMentionPopover } from './patient-mention-popover'
import type { PatientMentions } from './use-patient-mentions'

interface MentionSlotProps {
  editor: Editor
  mentions: PatientMentions
  /** Given in a chat that is about one patient already. */
  patientChat: ChatComposerProps['patientChat']
  /** False when the message names somebody already. */
  isAllowed: boolean
}

/** What an "@" brings up: the patients, or why none can be named. */
export function MentionSlot({ editor, mentions, patientChat, isAllowed }: MentionSlotProps) {
  if (patientChat) {
    const { patientName, onStartPracticeChat } = patientChat
    return (
      <PatientChatNotice
        patientName={patientName}
        onOpenPracticeChat={() => onStartPracticeChat(getComposerText(editor.getJSON()).text)}
      />
    )
  }
  return isAllowed ? <PatientList editor={editor} mentions={mentions} /> : <OnePatientNotice />
}

function PatientList({ editor, mentions }: Pick<MentionSlotProps, 'editor' | 'mentions'>) {
  const listId = useId()
  const { insert, ...list } = mentions
  const activeOption = list.patients[list.highlighted] ? mentionOptionId(listId, list.highlighted) : null
  useEffect(() => {
    const field = editor.view.dom
    if (activeOption) field.setAttribute('aria-activedescendant', activeOption)
    field.setAttribute('aria-controls', listId)
    return () => {
      field.removeAttribute('aria-activedescendant')
      field.removeAttribute('aria-controls')
    }
  }, [editor, listId, activeOption])
  return <PatientMentionPopover {...list} listId={listId} onPick={insert} />
}
