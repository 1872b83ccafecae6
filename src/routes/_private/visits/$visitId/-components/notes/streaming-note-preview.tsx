import { memo, useLayoutEffect, useRef } from 'react'
import { cn } from 'tailwind-variants'
import { Skeleton } from '@/components/kit/skeleton'
import { useStreamingText, type StreamingText } from '@/services/notes'
import { NOTE_COLUMN } from './note-column'
import { previewTextFromHtml, toPreviewLine } from './preview-text'

type StreamingNotePreviewProps = {
  text: StreamingText
  /** The text is HTML. */
  isTailored: boolean
}

/** A note while it is being written. */
export function StreamingNotePreview({ text, isTailored }: StreamingNotePreviewProps) {
  const arrived = useStreamingText(text)
  const shown = isTailored ? previewTextFromHtml(arrived) : arrived
  const lines = shown.split('\n').map((line) => line.trim())
  const lastLine = lines.findLast(Boolean)
  const preview = useFollowing()
  return (
    <div ref={preview} aria-busy className={cn(NOTE_COLUMN, 'pb-8 text-sm leading-relaxed')}>
      {lines.map((line, index) => line && <Line key={index} line={line} />)}
      {(lastLine === undefined || toPreviewLine(lastLine).isHeading) && <Thinking />}
    </div>
  )
}

/** Drawn again only while its own words arrive: a note may have thousands of lines. */
const Line = memo(function Line({ line }: { line: string }) {
  const { text, isHeading } = toPreviewLine(line)
  return (
    <p className={cn(isHeading ? 'mt-6 mb-2 text-base font-semibold first:mt-0' : 'mt-1')}>
      {text.split(/(\s+)/).map((word, index) => (
        <span key={index} className="animate-word-in">
          {word}
        </span>
      ))}
    </p>
  )
})

const Thinking = () => (
  <div aria-hidden className="mt-4 grid gap-3">
    <Skeleton className="h-3.5 w-3/4" />
    <Skeleton className="h-3.5 w-1/2" />
  </div>
)

const FOLLOW_THRESHOLD_PX = 64

/** Keeps the newest words in sight until the reader scrolls up, and again from when they come back down. */
function useFollowing() {
  const preview = useRef<HTMLDivElement>(null)
  const scroller = useRef<HTMLElement>(null)
  const isFollowing = useRef(true)

  useLayoutEffect(() => {
    const element = preview.current && scrollerOf(preview.current)
    scroller.current = element
    const measure = () => {
      if (!element) return
      const below = element.scrollHeight - element.scrollTop - element.clientHeight
      isFollowing.current = below <= FOLLOW_THRESHOLD_PX
    }
    element?.addEventListener('scroll', measure, { passive: true })
    return () => element?.removeEventListener('scroll', measure)
  }, [])

  // After each drawing: only new words cause one.
  useLayoutEffect(() => {
    if (isFollowing.current) scroller.current?.scrollTo({ top: scroller.current.scrollHeight })
  })

  return preview
}

function scrollerOf(element: HTMLElement): HTMLElement | null {
  const { parentElement } = element
  if (!parentElement || /auto|scroll/.test(getComputedStyle(parentElement).overflowY)) return parentElement
  return scrollerOf(parentElement)
}
