import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

export const NotesSaving = () => (
  <>
    <Icons.LoaderCircle className="size-3.5 animate-spin" />
    {t('visits.notes.saving')}
  </>
)

export const NotesAutoSaved = () => (
  <>
    <Icons.Check className="size-3.5" />
    {t('visits.notes.autoSaved')}
  </>
)
