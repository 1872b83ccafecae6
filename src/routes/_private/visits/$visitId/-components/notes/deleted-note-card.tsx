import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { DynamicNoteContent } from '@/components/notes'
import { useCopyToClipboard } from '@/hooks/use-copy-to-clipboard'
import { t } from '@/i18n'
import { editedContentOf, type NoteEditing } from '@/services/notes'
import type { Note } from '@/services/visits'
import { copyAsRead } from '@/utils/markup/copy-as-read'
import { copyContentOf } from '../note-card/copy-content'
import { NOTE_COLUMN } from './note-column'

/** The note was deleted in another window while it is edited here. Its words can't be saved, so they are kept to be copied. */
export function DeletedNoteCard({ note, editing }: { note: Note; editing: NoteEditing }) {
  const edited = { ...note, ...editedContentOf(note, editing) }
  const content = copyContentOf(edited)
  const { copied, copy } = useCopyToClipboard({
    successMessage: t('noteActionsBar.copySuccess'),
    errorMessage: t('noteActionsBar.copyError'),
  })
  return (
    <Banner
      ref={showFromStart}
      role="alert"
      variant="warning"
      icon={Icons.TriangleAlert}
      title={t('noteEditing.deleted.title')}
      description={t('noteEditing.deleted.description')}
      actions={
        <>
          {content && (
            <Button
              size="sm"
              PrefixIcon={copied ? <Icons.Check /> : <Icons.Copy />}
              onClick={() => void copy(content)}
            >
              {t('noteActionsBar.copy')}
            </Button>
          )}
          <Button size="sm" variant="secondary" onClick={editing.closeEdit}>
            {t('noteEditing.deleted.close')}
          </Button>
        </>
      }
    >
      <div className={`${NOTE_COLUMN} max-h-96 overflow-y-auto`} onCopy={copyAsRead}>
        <DynamicNoteContent
          {...edited}
          isReadOnly
          isEditing={false}
          onBodyChange={neverEdited}
          onSectionChange={neverEdited}
          onSectionCopied={neverEdited}
        />
      </div>
    </Banner>
  )
}

/** Whoever was writing further down sees why the field is gone. */
const showFromStart = (card: HTMLElement | null) => card?.scrollIntoView()

const neverEdited = () => {}
