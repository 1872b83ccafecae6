import { useEffect, useEffectEvent } from 'react'
import { useConnectorChatEventStore, useDrivePicker, type ConnectorChatEvent } from '@/services/connectors'

interface PendingChatEvent {
  chatId: number | null
  isReady: boolean
  send: (event: ConnectorChatEvent) => void
}

/** The clinician comes back from connecting something that this chat had asked for. */
export function usePendingChatEvent({ chatId, isReady, send }: PendingChatEvent) {
  const pending = useConnectorChatEventStore((store) => store.pending)
  const { pick } = useDrivePicker()
  const isDue = isReady && pending !== null && pending.chatId === chatId

  const tell = useEffectEvent(async () => {
    if (!pending) return
    useConnectorChatEventStore.getState().clear()
    const files = pending.pickDriveFilesFirst ? await pick().catch(() => null) : null
    send(files?.length ? { kind: 'drive_files_shared', files } : pending.event)
  })
  useEffect(() => {
    if (isDue) void tell()
  }, [isDue])
}
