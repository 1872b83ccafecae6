import { useEffect, useState } from 'react'
import { useStore } from 'zustand'
import { t } from '@/i18n'
import { draftOf, useDraft } from '@/services/assistant'
import { useAssistantPanelStore } from '@/services/layout'
import { focusAfter } from '@/utils/focus-after'
import { PanelConversation } from './panel-conversation'
import { PanelHeader } from './panel-header'

/** The assistant beside a page, with one remembered chat for each patient and one for the practice. */
export function AssistantPanel({ patientId }: { patientId: number | null }) {
  const panel = useAssistantPanelStore()
  const chatId = (patientId === null ? panel.generalChatId : panel.chatIdByPatient[patientId]) ?? null
  const { draft, startAnew } = useDraft({ chatId, patientId }, draftOf)
  const hasBegun = useStore(draft.state, ({ outgoing }) => outgoing > 0) || chatId !== null
  // Whoever never opened the panel pays nothing for it.
  const [wasOpened, setOpened] = useState(panel.isOpen)
  if (panel.isOpen && !wasOpened) setOpened(true)

  const show = (nextChatId: number | null) => {
    if (nextChatId === null) {
      if (chatId === null) startAnew()
      if (patientId === null) panel.forgetGeneralChat()
      else panel.forgetChat(patientId)
    } else if (patientId === null) panel.rememberGeneralChat(nextChatId)
    else panel.rememberChat(patientId, nextChatId)
  }
  useEffect(() => {
    // The panel may have gone by then, and comes back with its chat.
    draft.onChatMade(show)
  })
  return (
    <aside
      data-shell-assistant-panel
      aria-label={t('chat.title')}
      tabIndex={-1}
      data-open={panel.isOpen || undefined}
      aria-hidden={!panel.isOpen}
      inert={!panel.isOpen}
      className="ph-no-capture w-0 outline-none shrink-0 overflow-hidden border-base-border transition-[width] duration-300 data-open:w-90 data-open:border-l max-md:data-open:fixed max-md:data-open:inset-0 max-md:data-open:z-40 max-md:data-open:w-full motion-reduce:transition-none"
    >
      {wasOpened && (
        <div className="flex h-full w-90 flex-col bg-base-background max-md:w-full">
          <PanelHeader
            chatId={chatId}
            patientId={patientId}
            hasNewChat={hasBegun}
            onShowChat={show}
            onClose={() => focusAfter(panel.close, '[data-shell-assistant-rail]')}
          />
          <PanelConversation key={draft.id} draft={draft} patientId={patientId} isOpen={panel.isOpen} />
        </div>
      )}
    </aside>
  )
}
