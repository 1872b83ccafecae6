import { useId, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { TextArea } from '@/components/kit/text/text-area'
import { MemoryChangedMeanwhile } from '@/config/forms/edits'
import { MEMORY_MAX_LENGTH } from '@/config/forms/form-fields'
import { t } from '@/i18n'
import { useUnfinishedWork } from '@/services/unfinished-work'
import type { MemoryVariant, SaveMemory } from './memory-card'

type MemoryEditorProps = {
  label: string
  saved: string
  onSave: SaveMemory
  isSaving: boolean
  variant: MemoryVariant
  onClose: () => void
}

export function MemoryEditor({ label, saved, onSave, isSaving, variant, onClose }: MemoryEditorProps) {
  const counterId = useId()
  // Until something is typed, the field follows the memory, which may just have been read again.
  const [typed, setTyped] = useState<{ text: string; insteadOf: string } | null>(null)
  const [problem, setProblem] = useState<'saveFailed' | 'changedMeanwhile' | null>(null)
  const draft = typed?.text ?? saved
  const over = draft.length - MEMORY_MAX_LENGTH
  useUnfinishedWork({
    kind: 'text',
    isUnfinished: () => draft.trim() !== saved,
    isLostBy: () => true,
    words: () => draft,
  })

  async function save() {
    setProblem(null)
    try {
      await onSave(draft.trim() || null, (typed?.insteadOf ?? saved) || null)
      onClose()
    } catch (error) {
      const isChanged = error instanceof MemoryChangedMeanwhile
      if (isChanged) setTyped({ text: error.both, insteadOf: error.stored })
      setProblem(isChanged ? 'changedMeanwhile' : 'saveFailed')
    }
  }

  return (
    <FormFrame className="grid gap-2" isSending={isSaving} onSubmit={save}>
      <TextArea
        // The clinician has just asked to write here.
        // oxlint-disable-next-line jsx-a11y/no-autofocus
        autoFocus
        size={variant === 'compact' ? 'sm' : 'md'}
        rows={variant === 'compact' ? 6 : 8}
        aria-label={label}
        aria-describedby={counterId}
        aria-invalid={over > 0 || undefined}
        placeholder={t('memory.placeholder')}
        value={draft}
        onChange={({ target }) => setTyped({ insteadOf: saved, ...typed, text: target.value })}
      />
      {problem && (
        <p role="alert" className="text-sm text-danger-foreground-subtle">
          {t(`memory.${problem}`)}
        </p>
      )}
      <div className="flex flex-wrap items-center gap-2">
        <p
          id={counterId}
          className={
            over > 0
              ? 'grow text-xs text-danger-foreground-subtle'
              : 'grow text-xs text-base-foreground-placeholder tabular-nums'
          }
        >
          {over > 0
            ? t('memory.overLimit', { count: over })
            : t('memory.counter', { used: draft.length, max: MEMORY_MAX_LENGTH })}
        </p>
        <Button variant="secondary" size="sm" onClick={onClose}>
          {t('buttons.cancel')}
        </Button>
        <Button type="submit" size="sm" disabled={over > 0} isLoading={isSaving}>
          {t('buttons.save')}
        </Button>
      </div>
    </FormFrame>
  )
}
