import { useRef } from 'react'
import { Input } from '@/components/kit/forms/input'
import { t } from '@/i18n'

const TITLE_MAX_LENGTH = 255

/** Escape only leaves the field; the popover or drawer around it stays. */
export function leaveEscapeToTitleInput(event: KeyboardEvent) {
  if (event.target instanceof Element && event.target.matches('[data-chat-title-input]'))
    event.preventDefault()
}

interface ChatTitleInputProps {
  initialTitle: string
  onCommit: (title: string) => void
  onCancel: () => void
}

/** Renames a chat where its title stands. */
export function ChatTitleInput({ initialTitle, onCommit, onCancel }: ChatTitleInputProps) {
  // Enter takes the field away, which then also loses the focus.
  const isSettled = useRef(false)
  const settle = (typed: string | null) => {
    if (isSettled.current) return
    isSettled.current = true
    const title = typed?.trim()
    if (title && title !== initialTitle) onCommit(title)
    else onCancel()
  }
  return (
    <Input
      data-chat-title-input
      aria-label={t('chat.renameLabel')}
      size="sm"
      className="ph-no-capture"
      defaultValue={initialTitle}
      maxLength={TITLE_MAX_LENGTH}
      autoFocus
      onFocus={({ currentTarget }) => currentTarget.select()}
      onBlur={({ currentTarget }) => settle(currentTarget.value)}
      onKeyDown={(event) => {
        if (event.nativeEvent.isComposing) return
        if (event.key === 'Enter') settle(event.currentTarget.value)
        if (event.key === 'Escape') settle(null)
      }}
    />
  )
}
