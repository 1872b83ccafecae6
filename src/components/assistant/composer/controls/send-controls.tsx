import type { MouseEvent } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Spinner } from '@/components/kit/status/spinner'
import { formatCount, t } from '@/i18n'
import { MESSAGE_COUNTER_FROM, MESSAGE_MAX_LENGTH } from '@/services/assistant'

interface SendControlsProps {
  length: number
  canSend: boolean
  isSending: boolean
  isStreaming: boolean
  isStopping: boolean
  onSend: () => void
  onStop?: () => void
  /** These buttons take each other's place, and would lose the focus. */
  onReturnToText: () => void
  className?: string
}

/** Sends the message, or stops its answer. */
export function SendControls({
  length,
  canSend,
  isSending,
  isStreaming,
  isStopping,
  onSend,
  onStop,
  onReturnToText,
  className,
}: SendControlsProps) {
  const shared = {
    size: 'sm',
    variant: 'primary',
    className,
    // The text keeps the focus, and a phone its keyboard.
    onMouseDown: (event: MouseEvent) => event.preventDefault(),
  } as const
  const press = (action: (() => void) | undefined) => (event: MouseEvent) => {
    action?.()
    const isFromKeyboard = event.detail === 0
    if (isFromKeyboard) onReturnToText()
  }

  if (isStreaming) {
    return (
      <IconButton
        {...shared}
        key="stop"
        icon={isStopping ? <Spinner /> : <Icons.Square fill="currentColor" />}
        aria-label={t(isStopping ? 'chat.stopping' : 'chat.stop')}
        disabled={isStopping}
        onClick={press(onStop)}
      />
    )
  }
  return (
    <>
      {length >= MESSAGE_COUNTER_FROM && (
        <span className="text-xs text-base-foreground-muted tabular-nums">{counterText(length)}</span>
      )}
      <IconButton
        {...shared}
        key="send"
        icon={isSending ? <Spinner /> : <Icons.Send />}
        aria-label={t(isSending ? 'chat.working' : 'chat.send')}
        disabled={!canSend}
        onClick={press(onSend)}
      />
    </>
  )
}

/** A count also chooses plural forms, so it comes out of the text without its digits in groups. */
const counterText = (length: number) =>
  t('chat.messageLength.counter', { count: length, max: formatCount(MESSAGE_MAX_LENGTH) }).replace(
    String(length),
    formatCount(length),
  )
