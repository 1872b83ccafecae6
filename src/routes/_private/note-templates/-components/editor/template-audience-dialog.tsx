import { useId, useState } from 'react'
import { Label } from '@/components/kit/forms/label'
import { RadioGroup } from '@/components/kit/forms/radio-group'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { t } from '@/i18n'

type TemplateAudienceDialogProps = {
  teamName: string
  isCreating: boolean
  onCancel: () => void
  onConfirm: (isForTeam: boolean) => void
}

/** Asks whom a new template is for. Open for as long as it is mounted. */
export function TemplateAudienceDialog({
  teamName,
  isCreating,
  onCancel,
  onConfirm,
}: TemplateAudienceDialogProps) {
  const id = useId()
  const [audience, setAudience] = useState('personal')
  const choices = [
    { value: 'personal', label: t('noteTemplates.audience.onlyMe') },
    { value: 'team', label: t('noteTemplates.audience.everyone', { team: teamName }) },
  ]
  return (
    <ConfirmDialog
      open
      isPending={isCreating}
      title={t('noteTemplates.audience.title')}
      body={t('noteTemplates.audience.hint')}
      keepLabel={t('common.cancel')}
      confirmLabel={t('noteTemplates.audience.confirm')}
      onOpenChange={(isOpen) => !isOpen && onCancel()}
      onConfirm={() => onConfirm(audience === 'team')}
    >
      <RadioGroup.Root
        value={audience}
        onValueChange={setAudience}
        aria-label={t('noteTemplates.audience.title')}
      >
        {choices.map(({ value, label }) => (
          <div key={value} className="flex items-center gap-3">
            <RadioGroup.Item id={`${id}-${value}`} value={value}>
              <RadioGroup.Indicator />
            </RadioGroup.Item>
            <Label htmlFor={`${id}-${value}`}>{label}</Label>
          </div>
        ))}
      </RadioGroup.Root>
    </ConfirmDialog>
  )
}
