import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { PageBackButton } from '@/components/frame/page-back-button'
import { Spinner } from '@/components/kit/status/spinner'
import { apiErrorCode } from '@/config/backend/api-error-code'
import { t, type TextKey } from '@/i18n'
import { useDraftTemplate, type TemplateSource } from '@/services/note-templates'
import { draftToFormValues } from '../editor/form-values'
import { TemplateEditor } from '../editor/template-editor'
import { TemplateFormHeader, TemplateFormMobileFooter } from '../editor/template-form-buttons'
import { SorvantaModePicker } from './sorvanta-mode-picker'
import { sourceErrorText } from './source-errors'
import { TemplateSourceInput } from './template-source-input'

const COPY = {
  example: {
    title: 'noteTemplates.source.title',
    intro: 'noteTemplates.source.subtitle',
    processing: 'noteTemplates.source.processingTitle',
    structureHelper: 'noteTemplates.editor.structureHelperExample',
  },
  sorvanta: {
    title: 'noteTemplates.source.sorvantaTitle',
    intro: 'noteTemplates.source.sorvanta.intro',
    processing: 'noteTemplates.source.sorvanta.processingTitle',
    structureHelper: 'noteTemplates.editor.structureHelperSorvanta',
  },
} as const satisfies Record<string, Record<string, TextKey>>

/** A template drafted from an example, then the editor with the draft in it. */
export function TemplateImportPage({ source }: { source: keyof typeof COPY }) {
  const navigate = useNavigate()
  const copy = COPY[source]
  const [sourceLabel, setSourceLabel] = useState('')
  const [error, setError] = useState<TextKey | null>(null)
  const {
    data: draft,
    isPending,
    mutate: draftTemplate,
  } = useDraftTemplate({
    onError: (failure) => setError(sourceErrorText(apiErrorCode(failure))),
  })

  if (draft) {
    return (
      <TemplateEditor
        hasPendingWork
        defaultValues={draftToFormValues(draft)}
        creationMethod={`from_${source}`}
        structureHelper={t(copy.structureHelper)}
      />
    )
  }

  function start(label: string, from: TemplateSource) {
    setError(null)
    setSourceLabel(label)
    draftTemplate(from)
  }

  const cancel = () => void navigate({ to: '/note-templates' })
  return (
    <div className="flex min-h-full flex-col">
      <TemplateFormHeader isSaveDisabled onCancel={cancel} />
      <div className="mx-auto grid w-full max-w-3xl grid-cols-[minmax(0,1fr)] gap-6 p-4 md:p-8">
        <div className="grid gap-2">
          <div className="flex items-center gap-2">
            <span className="md:hidden">
              <PageBackButton onBack={cancel} />
            </span>
            <h1 className="font-source-serif text-3xl italic">{t(copy.title)}</h1>
          </div>
          <p className="text-sm text-base-foreground-muted">{t(copy.intro)}</p>
        </div>
        {isPending && (
          <div
            role="status"
            className="grid justify-items-center gap-2 rounded-xl border border-base-border p-10 text-center text-sm"
          >
            <Spinner />
            <p className="font-semibold">{t(copy.processing)}</p>
            <p className="wrap-anywhere text-base-foreground-muted">
              {t('noteTemplates.source.processingBody', { source: sourceLabel })}
            </p>
          </div>
        )}
        {source === 'sorvanta' && !isPending && (
          <SorvantaModePicker onPick={({ id, name }) => start(name, { sorvantaModeId: id })} />
        )}
        {source === 'example' && (
          <TemplateSourceInput
            isHidden={isPending}
            onFile={(file) => start(file.name, { file })}
            onText={(sourceText) => start(t('noteTemplates.source.pastedText'), { sourceText })}
            onRejected={(code) => setError(sourceErrorText(code))}
            onTabChosen={() => setError(null)}
          />
        )}
        {error && (
          <p role="alert" className="text-sm text-danger-foreground-subtle">
            {t(error)}
          </p>
        )}
      </div>
      <TemplateFormMobileFooter isSaveDisabled onCancel={cancel} />
    </div>
  )
}
