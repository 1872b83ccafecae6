import { useEffect, useRef, useState, type KeyboardEvent, type ReactNode } from 'react'
import { tv } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { NoteEditReview } from '../review/note-edit-review'
import { chooseText, type ChosenText } from '../selection/chosen-text'
import type { ButtonPlacement } from '../selection/placement'
import { surfaceAt } from '../selection/surface'
import { AnnotationBox } from './annotation-box'
import { InlineBoxContext } from './annotation-slot'
import type { NoteAnnotations } from './use-note-annotations'
import { WholeNoteAnnotationComposer } from './whole-note-composer'

interface InlineAnnotationLayerProps {
  ai: NoteAnnotations
  /** The note is edited because somebody wanted to write an instruction about it. */
  isPromptFocused: boolean
  /** The note with its editors. */
  children: ReactNode
}

/**
 * Lies over a note that is being edited: selected words, or Ctrl and K, lead to an instruction about them. While
 * edits are on their way or reviewed, they take the place of the note.
 */
export function InlineAnnotationLayer({ ai, isPromptFocused, children }: InlineAnnotationLayerProps) {
  const { prompt, proposal, review } = ai
  const layer = useRef<HTMLDivElement>(null)
  /** Selected, with the button beside it. */
  const [offered, setOffered] = useState<ChosenText | null>(null)
  const [marks, setMarks] = useState<ChosenText['marks']>([])
  const [instruction, setInstruction] = useState('')

  function openBox(chosen: ChosenText) {
    setInstruction('')
    setMarks(chosen.marks)
    setOffered(null)
    prompt.open(chosen.draft)
  }

  function selectedText(target: EventTarget, pointer: { x: number; y: number }): ChosenText | null {
    const surface = layer.current && !ai.isBusy && surfaceAt(layer.current, target)
    const fragment = surface && surface.fragment()
    if (!layer.current || !fragment) return null
    const anchor = surface.block()?.getBoundingClientRect()
    return chooseText(layer.current, surface, fragment, { anchor, pointer })
  }

  function handleKey(event: KeyboardEvent) {
    setOffered(null)
    const isShortcut = (event.metaKey || event.ctrlKey) && event.key.toLowerCase() === 'k'
    const surface = layer.current && !ai.isBusy && isShortcut && surfaceAt(layer.current, event.target)
    if (!layer.current || !surface) return
    event.preventDefault()
    const target = surface.fragment() ?? surface.line()
    if (!target) return
    const anchor = (event.target instanceof Element ? event.target : layer.current).getBoundingClientRect()
    const pointer = { x: anchor.left, y: anchor.bottom }
    openBox(chooseText(layer.current, surface, target, { anchor, pointer }))
  }

  const isNoteShown = !review.current && !proposal.loading
  useEffect(() => {
    // The button that ended the review went with it.
    const field = layer.current?.querySelector<HTMLElement>('textarea, [contenteditable]')
    if (isNoteShown && document.activeElement === document.body) field?.focus({ preventScroll: true })
  }, [isNoteShown])

  const draft = review.current ? null : prompt.current
  const sectionId = draft?.sectionId
  const box = draft && (
    <AnnotationBox
      draft={draft}
      initialInstruction={instruction}
      isInline={sectionId !== undefined}
      isProposing={proposal.isProposing}
      outcome={proposal.outcome}
      onClose={prompt.close}
      onSave={(text) => {
        setInstruction(text)
        prompt.submit(text)
      }}
    />
  )
  const isButtonShown = offered !== null && !prompt.current && !ai.isBusy

  return (
    <>
      <div
        ref={layer}
        role="presentation"
        data-ai-active={isButtonShown || prompt.current ? '' : undefined}
        className="relative isolate"
        onMouseDown={() => setOffered(null)}
        // A click into selected words takes the selection away only after this event.
        onMouseUp={({ target, clientX: x, clientY: y }) => {
          setTimeout(() => setOffered(selectedText(target, { x, y })))
        }}
        onKeyDown={handleKey}
      >
        {draft && !ai.isBusy && <SelectionMarks marks={marks} />}
        <InlineBoxContext value={sectionId === undefined ? null : { sectionId, box }}>
          <ReviewedNote ai={ai}>{children}</ReviewedNote>
        </InlineBoxContext>
        {sectionId === undefined && box}
        {isButtonShown && <EditWithAiButton place={offered.button} onClick={() => openBox(offered)} />}
      </div>
      {!review.current && (
        <WholeNoteAnnotationComposer
          autoFocus={isPromptFocused}
          isBusy={ai.isBusy}
          isDisabled={prompt.current !== null && !ai.isBusy}
          isProposing={proposal.isProposing}
          outcome={prompt.current ? undefined : proposal.outcome}
          onRetry={proposal.retry}
          onSend={proposal.send}
        />
      )}
    </>
  )
}

function ReviewedNote({ ai: { proposal, review }, children }: { ai: NoteAnnotations; children: ReactNode }) {
  const { loading } = proposal
  const shown = review.current ?? (loading && { ...loading, edits: [] })
  if (!shown) return children
  return (
    <NoteEditReview
      review={shown}
      loadingBlockIds={loading?.blockIds}
      loadingQuotes={loading?.quotes}
      onDecide={review.decide}
      onEditText={review.editText}
    />
  )
}

/** The browser forgets a selection when the box takes the focus. */
const SelectionMarks = ({ marks }: Pick<ChosenText, 'marks'>) =>
  marks.map((mark) => (
    <div
      key={`${mark.left} ${mark.top}`}
      className="pointer-events-none absolute z-10 rounded-xs bg-brand-ring/20"
      style={mark}
    />
  ))

const buttonVariants = tv({
  base: 'absolute z-20 animate-fade-in shadow-md',
  variants: {
    side: {
      above: '-translate-x-full -translate-y-full',
      below: '-translate-x-full',
      right: '-translate-y-1/2',
    },
  },
})

const EditWithAiButton = ({ place, onClick }: { place: ButtonPlacement; onClick: () => void }) => (
  <Button
    variant="secondary"
    size="sm"
    PrefixIcon={<Icons.Sparkles />}
    className={buttonVariants({ side: place.side })}
    style={{ left: place.x, top: place.y }}
    // The selection stays, and the note beneath hears nothing.
    onMouseDown={(event) => {
      event.preventDefault()
      event.stopPropagation()
    }}
    onMouseUp={(event) => event.stopPropagation()}
    onClick={onClick}
  >
    {t('noteAnnotations.annotate')}
  </Button>
)
