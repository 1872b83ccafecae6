import { useState, type ReactNode } from 'react'
import { useWatch } from 'react-hook-form'
import { Button } from '@/components/kit/actions/button'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { Label } from '@/components/kit/forms/label'
import { RadioGroup } from '@/components/kit/forms/radio-group'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import {
  DELETE_ACCOUNT_REASON,
  deleteAccountConfirmSchema,
  deleteAccountFormSchema,
  type DeleteAccountReason,
} from '@/services/users'

const REASONS = Object.entries(DELETE_ACCOUNT_REASON)

const TEXT_KEYS = {
  [DELETE_ACCOUNT_REASON.notSatisfied]: 'notSatisfied',
  [DELETE_ACCOUNT_REASON.tooDifficultToFigureOut]: 'tooDifficult',
  [DELETE_ACCOUNT_REASON.missingFeatures]: 'missingFeatures',
  [DELETE_ACCOUNT_REASON.doesNotFitMyBudget]: 'budget',
  [DELETE_ACCOUNT_REASON.switchingToAnotherTool]: 'switching',
  [DELETE_ACCOUNT_REASON.other]: 'other',
} as const

const Heading = ({ title, description }: { title: string; description: string }) => (
  <Dialog.Header>
    <Dialog.Title>{title}</Dialog.Title>
    <Dialog.Description>{description}</Dialog.Description>
  </Dialog.Header>
)

const Buttons = ({ isDeleting = false, children }: { isDeleting?: boolean; children: ReactNode }) => (
  <Dialog.Footer>
    <Dialog.Close asChild>
      <Button variant="secondary" disabled={isDeleting}>
        {t('common.cancel')}
      </Button>
    </Dialog.Close>
    {children}
  </Dialog.Footer>
)

export const WarningStep = ({ onContinue }: { onContinue: () => void }) => (
  <>
    <Heading
      title={t('settings.deleteAccount.warningTitle')}
      description={t('settings.deleteAccount.warningDescription')}
    />
    <Buttons>
      <Button variant="danger" onClick={onContinue}>
        {t('settings.deleteAccount.continueButton')}
      </Button>
    </Buttons>
  </>
)

type Reason = { reason: DeleteAccountReason; additionalFeedback?: string }

export function ReasonStep({ onContinue }: { onContinue: (reason: Reason) => void }) {
  const form = useSchemaForm({
    schema: deleteAccountFormSchema,
    defaultValues: { reason: DELETE_ACCOUNT_REASON.other, additionalFeedback: '' },
  })
  // Nothing is chosen at first, which no value of the form can say.
  const [isChosen, setChosen] = useState(false)
  const chosenReason = useWatch({ control: form.control, name: 'reason' })
  const reason = isChosen ? chosenReason : null
  const title = t('settings.deleteAccount.reasonTitle')
  return (
    <>
      <Heading title={title} description={t('settings.deleteAccount.reasonDescription')} />
      <Form
        form={form}
        onSubmit={async ({ additionalFeedback, ...chosen }) =>
          onContinue({ ...chosen, additionalFeedback: additionalFeedback || undefined })
        }
        footer={
          <Buttons>
            <Button type="submit" variant="danger" disabled={!reason}>
              {t('settings.deleteAccount.continueButton')}
            </Button>
          </Buttons>
        }
      >
        <RadioGroup.Root
          aria-label={title}
          value={reason ?? ''}
          onValueChange={(value) => {
            const chosen = REASONS.find(([, slug]) => slug === value)?.[1]
            if (!chosen) return
            setChosen(true)
            form.setValue('reason', chosen)
            form.resetField('additionalFeedback')
          }}
        >
          {REASONS.map(([name, slug]) => (
            <span key={slug} className="flex items-center gap-3">
              <RadioGroup.Item id={`leave-${name}`} value={slug}>
                <RadioGroup.Indicator />
              </RadioGroup.Item>
              <Label htmlFor={`leave-${name}`}>
                {t(`settings.deleteAccount.reasons.${TEXT_KEYS[slug]}.label`)}
              </Label>
            </span>
          ))}
        </RadioGroup.Root>
        {reason && (
          <FormField
            control={form.control}
            name="additionalFeedback"
            label={t(`settings.deleteAccount.reasons.${TEXT_KEYS[reason]}.followUp`)}
          >
            {(field) => <Input {...field} size="sm" value={field.value ?? ''} />}
          </FormField>
        )}
      </Form>
    </>
  )
}

type ConfirmationStepProps = { accountEmail: string; isDeleting: boolean; onConfirm: () => Promise<unknown> }

export function ConfirmationStep({ accountEmail, isDeleting, onConfirm }: ConfirmationStepProps) {
  const form = useSchemaForm({
    schema: deleteAccountConfirmSchema(accountEmail),
    defaultValues: { emailAddress: '' },
  })
  return (
    <>
      <Heading
        title={t('settings.deleteAccount.confirmTitle')}
        description={t('settings.deleteAccount.confirmDescription')}
      />
      <Form
        form={form}
        onSubmit={onConfirm}
        footer={
          <Buttons isDeleting={isDeleting}>
            <Button type="submit" variant="danger" isLoading={isDeleting}>
              {t('settings.deleteAccount.confirmButton')}
            </Button>
          </Buttons>
        }
      >
        <FormField control={form.control} name="emailAddress" label={t('settings.deleteAccount.emailLabel')}>
          {(field) => (
            <Input
              {...field}
              // The last step asks for nothing else.
              // oxlint-disable-next-line jsx-a11y/no-autofocus
              autoFocus
              size="sm"
              placeholder={t('settings.deleteAccount.emailPlaceholder')}
            />
          )}
        </FormField>
      </Form>
    </>
  )
}
