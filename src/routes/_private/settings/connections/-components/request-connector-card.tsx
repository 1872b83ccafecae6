import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { Card } from '@/components/kit/status/card'
import { TextArea } from '@/components/kit/text/text-area'
import { failureText } from '@/config/queries/own-change'
import { t } from '@/i18n'
import {
  CONNECTOR_TOOL_NAME_MAX_LENGTH,
  CONNECTOR_USE_CASE_MAX_LENGTH,
  connectorRequestFormSchema,
  useRequestConnector,
} from '@/services/connectors'

export function RequestConnectorCard() {
  const [isOpen, setOpen] = useState(false)
  const request = useRequestConnector({
    onSuccess: (_, { toolName: tool }) => {
      notifyToast('success', t('settings.connections.request.success', { tool }))
      setOpen(false)
    },
    onError: (error) => notifyToast('error', failureText(error, t('settings.connections.request.error'))),
  })
  return (
    <Card className="flex flex-wrap items-center gap-x-4 gap-y-3 border border-base-border text-sm">
      <Icons.Puzzle aria-hidden className="size-6 shrink-0 text-brand-foreground-subtle" />
      <div className="min-w-0 flex-1 basis-52">
        <h2 className="font-semibold">{t('settings.connections.request.cardTitle')}</h2>
        <p className="text-base-foreground-muted">{t('settings.connections.request.cardBody')}</p>
      </div>
      <Dialog.Root open={isOpen} onOpenChange={setOpen}>
        <Dialog.Trigger asChild>
          <Button variant="secondary" size="sm">
            {t('settings.connections.request.open')}
          </Button>
        </Dialog.Trigger>
        <Dialog.Content isDismissible={!request.isPending}>
          <Dialog.Header>
            <Dialog.Title>{t('settings.connections.request.title')}</Dialog.Title>
            <Dialog.Description>{t('settings.connections.request.description')}</Dialog.Description>
          </Dialog.Header>
          <RequestConnectorForm request={request} />
        </Dialog.Content>
      </Dialog.Root>
    </Card>
  )
}

function RequestConnectorForm({ request }: { request: ReturnType<typeof useRequestConnector> }) {
  const form = useSchemaForm({
    schema: connectorRequestFormSchema,
    defaultValues: { toolName: '', useCase: '' },
  })
  return (
    <Form
      form={form}
      // A failure has been told by then.
      onSubmit={(wish) => request.mutateAsync(wish).catch(() => {})}
      footer={
        <Dialog.Footer>
          <Dialog.Close asChild>
            <Button variant="secondary" disabled={request.isPending}>
              {t('settings.connections.request.cancel')}
            </Button>
          </Dialog.Close>
          <Button type="submit" isLoading={request.isPending}>
            {t('settings.connections.request.submit')}
          </Button>
        </Dialog.Footer>
      }
    >
      <FormField
        control={form.control}
        name="toolName"
        label={t('settings.connections.request.toolLabel')}
        isRequired
      >
        {(field) => (
          <Input
            {...field}
            maxLength={CONNECTOR_TOOL_NAME_MAX_LENGTH}
            placeholder={t('settings.connections.request.toolPlaceholder')}
          />
        )}
      </FormField>
      <FormField
        control={form.control}
        name="useCase"
        label={t('settings.connections.request.useCaseLabel')}
        help={
          <span className="flex items-center gap-1.5">
            <Icons.ShieldCheck aria-hidden className="size-4 shrink-0" />
            {t('settings.connections.request.phiHint')}
          </span>
        }
      >
        {(field) => (
          <TextArea
            {...field}
            maxLength={CONNECTOR_USE_CASE_MAX_LENGTH}
            placeholder={t('settings.connections.request.useCasePlaceholder')}
          />
        )}
      </FormField>
    </Form>
  )
}
