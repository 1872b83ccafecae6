import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { EmptyState } from '@/components/kit/status/empty-state'
import { Icons } from '@/components/kit/foundations/icons'
import { RichTextEditor } from '@/components/kit/text/rich-text-editor'
import { NoteHtml } from '@/components/notes'
import { PrepNotesCard } from '@/components/visit-notes/prep-notes-card'
import { t } from '@/i18n'
import { mergeHtml } from '@/services/notes'
import type { VisitDetail } from '@/services/visits'
import { NOTE_COLUMN } from './note-column'
import { personalNotesOf } from './personal-notes'
import type { PersonalNotesEdit } from './use-personal-notes-edit'

/** What the clinician wrote, before the session and during it. */
export function PersonalNotesCard({
  visit,
  edit,
}: {
  visit: Pick<VisitDetail, 'personalNotes' | 'prepNotes'>
  edit: PersonalNotesEdit
}) {
  const prepNotes = visit.prepNotes?.trim()
  const html = personalNotesOf(visit)
  return (
    <div data-slot="personal-notes-card" className={cn(NOTE_COLUMN, 'grid grid-cols-1 gap-6 pt-2')}>
      {prepNotes && <PrepNotesCard isReadOnly value={prepNotes} />}
      {edit.draft !== null ? (
        <PersonalNotesEditor edit={edit} draft={edit.draft} />
      ) : html ? (
        <div className="grid gap-3">
          <Button
            variant="tertiary"
            size="sm"
            PrefixIcon={<Icons.Pencil />}
            className="justify-self-end"
            onClick={edit.start}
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
            <Button size="sm" variant="secondary" PrefixIcon={<Icons.Plus />} onClick={edit.start}>
              {t('postVisitNotes.addNotes')}
            </Button>
          }
        />
      )}
    </div>
  )
}

const PersonalNotesEditor = ({ edit, draft }: { edit: PersonalNotesEdit; draft: string }) => (
  <div className="grid gap-3">
    <div className="flex justify-end gap-2">
      <Button variant="tertiary" size="sm" disabled={edit.isSaving} onClick={edit.close}>
        {t('visitDetail.personalNotes.cancel')}
      </Button>
      <Button size="sm" isLoading={edit.isSaving} onClick={() => void edit.save()}>
        {t(edit.isSaving ? 'noteEditing.saving' : 'visitDetail.personalNotes.save')}
      </Button>
    </div>
    <RichTextEditor
      autoFocus
      aria-label={t('postVisitNotes.formatTabs.yourNotes')}
      placeholder={t('visitDetail.richTextEditor.placeholder.personalNotes')}
      value={draft}
      onChange={edit.change}
      merge={mergeHtml}
    />
  </div>
)
