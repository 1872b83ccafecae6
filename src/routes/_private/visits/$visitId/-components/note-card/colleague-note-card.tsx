import { Button } from '@/components/kit/actions/button'
import { GuestAvatar } from '@/components/kit/data/guest-avatar'
import { DynamicNoteContent } from '@/components/notes'
import { t } from '@/i18n'
import { formatDateTimeInZone, getLocalTimeZone } from '@/i18n/dates'
import type { Note, VisitDetail } from '@/services/visits'
import { getInitials } from '@/utils/texts/initials'
import { NOTE_COLUMN } from '../notes/note-column'
import { useNoteExports } from './use-note-exports'

type ColleagueNoteCardProps = { note: Note; visit: VisitDetail; authorName: string }

export function ColleagueNoteCard({ note, visit, authorName }: ColleagueNoteCardProps) {
  const exports = useNoteExports(note, visit)
  return (
    <article className="grid grid-cols-1 gap-6 rounded-xl bg-base-background-muted p-4 sm:p-6">
      <header className="flex flex-wrap items-center justify-between gap-3">
        <ColleagueNoteHeader authorName={authorName} writtenAt={note.createdAt} />
        <div className="flex flex-wrap gap-2">
          {[exports.copyNote, ...exports.fileExports].map(({ label, Icon, isRunning, run }) => (
            <Button
              key={label}
              size="sm"
              variant="secondary"
              PrefixIcon={<Icon />}
              isLoading={isRunning}
              onClick={() => void run()}
            >
              {label}
            </Button>
          ))}
        </div>
      </header>
      <div className={NOTE_COLUMN} onCopy={exports.selectionCopied}>
        <DynamicNoteContent
          {...note}
          isReadOnly
          isEditing={false}
          onSectionCopied={exports.sectionCopied}
          readNewest={exports.newestNote}
        />
      </div>
    </article>
  )
}

const ColleagueNoteHeader = ({ authorName, writtenAt }: { authorName: string; writtenAt: string }) => (
  <div className="flex items-center gap-3">
    <GuestAvatar size="md" initials={getInitials(authorName)} label={authorName} />
    <div className="text-sm">
      <p className="font-semibold">{t('postVisitNotes.colleagueNote.writtenBy', { name: authorName })}</p>
      <p className="text-base-foreground-placeholder">
        {t('postVisitNotes.colleagueNote.writtenOn', {
          date: formatDateTimeInZone(writtenAt, getLocalTimeZone()),
        })}
      </p>
    </div>
  </div>
)
