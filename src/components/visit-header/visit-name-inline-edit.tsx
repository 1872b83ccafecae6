import { useId, useState, type FormEvent } from 'react'
import { toast } from 'sonner'
import { Button } from '@/components/kit/button'
import { FormError } from '@/components/kit/form-error'
import { IconButton } from '@/components/kit/icon-button'
import { Icons } from '@/components/kit/icons'
import { Input } from '@/components/kit/input'
import { t } from '@/i18n'
import { useUpdateVisit } from '@/services/live-session'
import { NAME_MAX_LENGTH } from '@/services/patients'
import type { Visit } from '@/services/visits'
import { getVisitTitle } from './visit-title'

type VisitNameInlineEditProps = {
  visit: Pick<Visit, 'id' | 'name' | 'startDate'>
  isDisabled?: boolean
}

/** The title of a visit's page, changed where it stands. */
export function VisitNameInlineEdit({ visit, isDisabled = false }: VisitNameInlineEditProps) {
  const [isEditing, setEditing] = useState(false)
  if (isEditing && !isDisabled) return <NameForm visit={visit} onClose={() => setEditing(false)} />
  return (
    <div className="flex min-w-0 items-center gap-1">
      <h1 className="truncate font-source-serif text-2xl italic">{getVisitTitle(visit)}</h1>
      <IconButton
        size="sm"
        icon={<Icons.Pencil />}
        aria-label={t('common.edit')}
        disabled={isDisabled}
        onClick={() => setEditing(true)}
      />
    </div>
  )
}

function NameForm({ visit, onClose }: { visit: Pick<Visit, 'id' | 'name'>; onClose: () => void }) {
  const errorId = useId()
  const [name, setName] = useState(visit.name ?? '')
  const { mutate: updateVisit, isPending } = useUpdateVisit({
    onSuccess: onClose,
    onError: () => toast.error(t('common.requestError')),
  })
  const newName = name.trim() || null
  const errorMessage =
    newName && newName.length > NAME_MAX_LENGTH
      ? t('form.errors.maxLength', { field: t('visits.sessionTitle'), length: NAME_MAX_LENGTH })
      : undefined

  function save(event: FormEvent) {
    event.preventDefault()
    if (errorMessage) return
    if (newName === visit.name) onClose()
    else updateVisit({ id: visit.id, name: newName })
  }

  return (
    <form className="flex min-w-0 flex-wrap items-center gap-2" onSubmit={save}>
      <Input
        autoFocus
        size="sm"
        containerClassName="w-64 max-w-full"
        aria-label={t('visits.sessionTitle')}
        aria-invalid={errorMessage !== undefined}
        aria-describedby={errorId}
        value={name}
        disabled={isPending}
        onChange={(event) => setName(event.target.value)}
        onKeyDown={(event) => event.key === 'Escape' && onClose()}
      />
      <Button size="sm" type="submit" isLoading={isPending}>
        {t('common.save')}
      </Button>
      <Button size="sm" variant="tertiary" disabled={isPending} onClick={onClose}>
        {t('common.cancel')}
      </Button>
      <div id={errorId}>
        <FormError errorMessage={errorMessage} />
      </div>
    </form>
  )
}
