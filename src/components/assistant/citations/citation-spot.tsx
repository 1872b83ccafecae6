import { useRef, type FocusEvent, type KeyboardEvent } from 'react'
import { SourceIcon } from './source-icon'
import { CitationChipContent, citationChipVariants } from './citation-chip'
import { CitationPopover } from './citation-popover'
import type { NamedSource } from './patient-file-names'
import { useDirectSourceOpener } from './source-opener'
import { citationSpotLabel, getSourceLabel } from './source-labels'
import { useHoverIntent } from './use-hover-intent'

const FOCUSABLE_IN_POPOVER = 'a[href], button'

type CitationSpotProps = { sources: readonly [NamedSource, ...NamedSource[]] }

/** A chip within an answer: opens its only source, or shows what stands behind the words before it. */
export function CitationSpot({ sources }: CitationSpotProps) {
  const [first] = sources
  const chip = useRef<HTMLButtonElement>(null)
  const popover = useRef<HTMLDivElement>(null)
  const { isOpen, open, close, closeSoon, hoverHandlers } = useHoverIntent()
  const openDirectly = useDirectSourceOpener(sources)
  const label = citationSpotLabel(first, sources.length)

  const items = () => [...(popover.current?.querySelectorAll<HTMLElement>(FOCUSABLE_IN_POPOVER) ?? [])]
  function enterPopover() {
    open()
    requestAnimationFrame(() => items()[0]?.focus())
  }
  const returnFocus = () => chip.current?.focus()

  function handleChipKey(event: KeyboardEvent) {
    const isEntering = event.key === 'Tab' && !event.shiftKey && items().length > 0
    if (event.key !== 'ArrowDown' && !isEntering) return
    event.preventDefault()
    enterPopover()
  }
  function handlePopoverKey(event: KeyboardEvent) {
    if (event.key !== 'Tab') return
    const focusable = items()
    if (event.shiftKey && event.target === focusable[0]) {
      event.preventDefault()
      returnFocus()
    } else if (!event.shiftKey && event.target === focusable.at(-1)) {
      // From the chip the browser goes on to what follows it.
      returnFocus()
      close()
    }
  }
  function handleBlur({ relatedTarget }: FocusEvent) {
    const isWithin = [chip, popover].some(({ current }) => current?.contains(relatedTarget))
    if (!isWithin) closeSoon()
  }

  return (
    <>
      <button
        ref={chip}
        type="button"
        data-slot="citation-spot"
        data-state={isOpen ? 'open' : 'closed'}
        aria-label={label}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        className={citationChipVariants({ isInteractive: true })}
        {...hoverHandlers}
        onClick={({ detail }) => {
          const isByKeyboard = detail === 0
          if (openDirectly) {
            close()
            openDirectly()
          } else if (isByKeyboard) enterPopover()
          else open()
        }}
        onKeyDown={handleChipKey}
        onFocus={({ currentTarget, relatedTarget }) => {
          // A window that comes back gives the focus to what was clicked before.
          const isByKeyboard = currentTarget.matches(':focus-visible')
          if (isByKeyboard && !isLayerLeft(relatedTarget, currentTarget)) open()
        }}
        onBlur={handleBlur}
      >
        <CitationChipContent
          icon={<SourceIcon source={first} size="sm" isInline />}
          label={getSourceLabel(first)}
          count={sources.length}
        />
      </button>
      {isOpen && (
        <CitationPopover
          ref={popover}
          chip={chip}
          label={label}
          sources={sources}
          onClose={close}
          onEscape={() => {
            if (popover.current?.contains(document.activeElement)) returnFocus()
          }}
          {...hoverHandlers}
          onKeyDown={handlePopoverKey}
          onBlur={handleBlur}
        />
      )}
    </>
  )
}

/** Whether the focus comes back from a popover or a dialog over the page. */
function isLayerLeft(left: Element | null, chip: Element): boolean {
  const layer = left?.closest('[role=dialog]')
  return Boolean(layer && !layer.contains(chip))
}
