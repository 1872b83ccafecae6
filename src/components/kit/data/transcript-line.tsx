/*
 * Shows one turn of a conversation as a paragraph, with the speaker's name above it if wanted and
 * a caret behind the text while the turn goes on.
 */
import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { BlinkingCaret } from './blinking-caret'

type TranscriptLineProps = {
  children: ReactNode
  /**
   * Without a name, or with an empty one, the line above the text is left out, whatever
   * `showSpeaker` says.
   */
  speaker?: string
  showSpeaker?: boolean
  /** The turn is still being spoken: a caret blinks at its end. */
  isActive?: boolean
  className?: string
}

export function TranscriptLine({
  children,
  speaker = '',
  showSpeaker = true,
  isActive = false,
  className,
}: TranscriptLineProps) {
  return (
    <div className={cn('flex flex-col gap-1', className)}>
      {showSpeaker && speaker && (
        <span className="text-sm font-bold tracking-wider text-base-foreground-muted uppercase">
          {speaker}:
        </span>
      )}
      <p className="text-sm leading-relaxed text-base-foreground">
        {children}
        {isActive && <BlinkingCaret />}
      </p>
    </div>
  )
}
