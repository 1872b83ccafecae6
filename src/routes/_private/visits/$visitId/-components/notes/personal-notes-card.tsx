import { useState } from 'react'
import { toast } from 'sonner'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/button'
import { EmptyState } from '@/components/kit/empty-state'
import { Icons } from '@/components/kit/icons'
import { RichTextEditor } from '@/components/kit/rich-text-editor'
import { NoteHtml } from '@/components/notes'
import { PrepNotesCard } from '@/components/visit-notes/prep-notes-card'
import { t } from '@/i18n'
import { useScopedVisitUpdate } from '@/services/live-session'
import type { VisitDetail } from '@/services/visits'
import { NOTE_COLUMN } from './note-column'
import { personalNotesOf } from './personal-notes'

/** What the clinician wrote, before the session and during it. */
export function PersonalNotesCard({
  visit,
}: {
  visit: Pick<VisitDetail, 'id' | 'personalNotes' | 'prepNotes'>
}) {
  const [isEditing, setEditing] = useState(false)
  const prepNotes = visit.prepNotes?.trim()
  const html = personalNotesOf(visit)
  return (
    <div data-slot="personal-notes-card" className={cn(NOTE_COLUMN, 'grid grid-cols-1 gap-6 pt-2')}>
      {prepNotes && <PrepNotesCard isReadOnly value={prepNotes} />}
      {isEditing ? (
        <PersonalNotesEditor visitId={visit.id} html={html} onClose={() => setEditing(false)} />
      ) : html ? (
        <div className="grid gap-3">
          <Button
            variant="tertiary"
            size="sm"
            PrefixIcon={<Icons.Pencil />}
            className="justify-self-end"
            onClick={() => setEditing(true)}
          >
            {t('visitDetail.personalNotes.editCta')}
          </Button>
          <NoteHtml html={html} />
        </div>
      ) : (
        <EmptyState
          bordered={false}
          icon={Icons.ClipboardSignature}
          title={t('postVisitNotes.yourNotesEmptyTitle')}
          description={t('postVisitNotes.yourNotesEmptyDescription')}
          action={
            <Button
              size="sm"
              variant="secondary"
              PrefixIcon={<Icons.Plus />}
              onClick={() => setEditing(true)}
            >
              {t('postVisitNotes.addNotes')}
            </Button>
          }
        />
      )}
    </div>
  )
}

type PersonalNotesEditorProps = { visitId: number; html: string; onClose: () => void }

function PersonalNotesEditor({ visitId, html, onClose }: PersonalNotesEditorProps) {
  const [draft, setDraft] = useState(html)
  const { mutate: updateVisit, isPending } = useScopedVisitUpdate(visitId, {
    onSuccess: () => {
      toast.success(t('visitDetail.personalNotes.saved'))
      onClose()
    },
    onError: () => toast.error(t('common.requestError')),
  })
  return (
    <div className="grid gap-3">
      <div className="flex justify-end gap-2">
        <Button variant="tertiary" size="sm" disabled={isPending} onClick={onClose}>
          {t('visitDetail.personalNotes.cancel')}
        </Button>
        <Button
          size="sm"
          isLoading={isPending}
          onClick={() => updateVisit({ id: visitId, personalNotes: draft })}
        >
          {t(isPending ? 'noteEditing.saving' : 'visitDetail.personalNotes.save')}
        </Button>
      </div>
      <RichTextEditor
        autoFocus
        aria-label={t('postVisitNotes.formatTabs.yourNotes')}
        placeholder={t('visitDetail.richTextEditor.placeholder.personalNotes')}
        value={draft}
        onChange={setDraft}
      />
    </div>
  )
}
