import { SourceIcon } from './source-icon'
import { CitationChipContent, citationChipVariants } from './citation-chip'
import { CitationPopover } from './citation-popover'
import type { NamedSource } from './patient-file-names'
import { useDirectSourceOpener } from './source-opener'
import { citationSpotLabel, getSourceLabel } from './source-labels'
import { useHoverIntent } from './use-hover-intent'
import { usePopoverFocus } from './use-popover-focus'

type CitationSpotProps = { sources: readonly [NamedSource, ...NamedSource[]] }

/** A chip within an answer: opens its only source, or shows what stands behind the words before it. */
export function CitationSpot({ sources }: CitationSpotProps) {
  const [first] = sources
  const { isOpen, open, close, closeSoon, hoverHandlers } = useHoverIntent()
  const { chip, popover, enterPopover, chipHandlers, popoverHandlers } = usePopoverFocus({
    open,
    close,
    closeSoon,
  })
  const openDirectly = useDirectSourceOpener(sources)
  const label = citationSpotLabel(first, sources.length)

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
        onFocus={({ currentTarget, relatedTarget }) => {
          // A window that comes back gives the focus to what was clicked before.
          const isByKeyboard = currentTarget.matches(':focus-visible')
          if (isByKeyboard && !isLayerLeft(relatedTarget, currentTarget)) open()
        }}
        {...chipHandlers}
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
          {...hoverHandlers}
          {...popoverHandlers}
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
