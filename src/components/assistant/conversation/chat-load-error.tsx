import { useEffect, useEffectEvent } from 'react'
import { useStore } from 'zustand'
import { Button } from '@/components/kit/actions/button'
import { ClosedPatient } from '@/components/patients/closed-patient'
import { isNotFoundError } from '@/config/backend/api'
import { t } from '@/i18n'
import type { Conversation } from './use-conversation'

/** In place of a chat that cannot be read. */
export function ChatLoadError({ conversation }: { conversation: Conversation }) {
  const { loadError, isPatientClosed, sending } = conversation
  const hasWords = useStore(sending.composer.text.store, ({ document }) => document !== null)
  const giveMessageBack = useEffectEvent(sending.giveMessageBack)
  useEffect(() => {
    if (isPatientClosed) giveMessageBack()
  }, [isPatientClosed])
  if (isPatientClosed) return <ClosedPatient error={loadError} />
  const isGone = isNotFoundError(loadError)
  return (
    <div role="alert" className="grid grow place-content-center justify-items-center gap-3 p-4 text-center">
      <p>{t(isGone ? 'chat.gone' : 'chat.loadError')}</p>
      {isGone ? (
        <Button variant="secondary" size="sm" onClick={sending.leaveGoneChat}>
          {t(hasWords ? 'chat.takeMessageAlong' : 'chat.newChat')}
        </Button>
      ) : (
        <Button
          variant="secondary"
          size="sm"
          isLoading={conversation.isReloading}
          onClick={conversation.reload}
        >
          {t('chat.retry')}
        </Button>
      )}
    </div>
  )
}
