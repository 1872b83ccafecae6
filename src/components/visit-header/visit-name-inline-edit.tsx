import { useId, useState } from 'react'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { FormError } from '@/components/kit/forms/form-error'
import { IconButton } from '@/components/kit/actions/icon-button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { Icons } from '@/components/kit/foundations/icons'
import { Input } from '@/components/kit/forms/input'
import { ShimmerText } from '@/components/kit/status/shimmer-text'
import { t } from '@/i18n'
import { useUpdateVisit, visitTitleFormSchema, type Visit } from '@/services/visits'
import { getVisitTitle } from './visit-title'

type VisitNameInlineEditProps = {
  visit: Pick<Visit, 'id' | 'name' | 'startDate'>
  /** The backend is finding a name. */
  isGenerating?: boolean
  isReadOnly?: boolean
  /** Nobody can begin to change it. Who has begun goes on. */
  isDisabled?: boolean
}

/** The title of a visit's page, changed where it stands. */
export function VisitNameInlineEdit({
  visit,
  isGenerating = false,
  isReadOnly = false,
  isDisabled = false,
}: VisitNameInlineEditProps) {
  const [isEditing, setEditing] = useState(false)
  if (isEditing) return <NameForm visit={visit} onClose={() => setEditing(false)} />
  if (isGenerating && !visit.name) return <GeneratingTitle />
  const title = getVisitTitle(visit)
  return (
    <div className="flex min-w-0 items-center gap-1">
      {/* A new title comes in anew. */}
      <h1
        key={title}
        title={title}
        className="animate-title-in line-clamp-3 font-source-serif text-2xl italic"
      >
        {title}
      </h1>
      {!isReadOnly && (
        <IconButton
          size="sm"
          icon={<Icons.Pencil />}
          aria-label={t('common.edit')}
          disabled={isDisabled}
          onClick={() => setEditing(true)}
        />
      )}
    </div>
  )
}

const GeneratingTitle = () => (
  <h1 className="flex items-center gap-2 font-source-serif text-2xl italic">
    <Icons.Sparkles className="size-5 text-brand-ring" />
    <ShimmerText>{t('visits.generatingTitle')}</ShimmerText>
  </h1>
)

function NameForm({ visit, onClose }: { visit: Pick<Visit, 'id' | 'name'>; onClose: () => void }) {
  const errorId = useId()
  const [nameBefore] = useState(visit.name)
  const [name, setName] = useState(nameBefore ?? '')
  const { mutate: updateVisit, isPending } = useUpdateVisit({
    onSuccess: onClose,
    onError: () => toast.error(t('common.requestError')),
  })
  const newName = name.trim() || null
  const errorMessage = visitTitleFormSchema.safeParse({ name: newName }).error?.issues[0]?.message

  function save() {
    if (errorMessage) return
    // A colleague may have given it another one since.
    if (newName === nameBefore) onClose()
    else updateVisit({ id: visit.id, name: newName })
  }

  return (
    <FormFrame className="min-w-0" isSending={isPending} onSubmit={save}>
      <div className="flex flex-wrap items-center gap-2">
        <Input
          autoFocus
          size="sm"
          containerClassName="w-64 max-w-full grow sm:basis-36"
          aria-label={t('visits.sessionTitle')}
          aria-invalid={errorMessage !== undefined}
          aria-describedby={errorId}
          value={name}
          onChange={(event) => setName(event.target.value)}
          onKeyDown={(event) => event.key === 'Escape' && onClose()}
        />
        <Button size="sm" type="submit" isLoading={isPending}>
          {t('common.save')}
        </Button>
        <Button size="sm" variant="tertiary" onClick={onClose}>
          {t('common.cancel')}
        </Button>
      </div>
      <div id={errorId}>
        <FormError errorMessage={errorMessage} />
      </div>
    </FormFrame>
  )
}
