import type { ReactNode } from 'react'
import { Accordion } from '@/components/kit/data/accordion'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import {
  ENHANCED_TRANSCRIPTION_STATUS,
  useGenerateEnhancedTranscription,
  type EnhancedTranscription,
  type VisitDetail,
} from '@/services/visits'
import { missingTranscriptText, TranscriptMessage } from './raw-transcript'

export const toParagraphs = (text: string) =>
  text
    .split(/\n{2,}/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean)

type EnhancedTranscriptProps = { visit: VisitDetail; canGenerate: boolean }

/** The transcript as the backend went over it again, for those who test that. */
export function EnhancedTranscript({ visit, canGenerate }: EnhancedTranscriptProps) {
  const missing = missingTranscriptText(visit)
  if (missing) return <TranscriptMessage>{missing}</TranscriptMessage>
  const { enhancedTranscriptionStatus: status, enhancedTranscription } = visit
  if (status === ENHANCED_TRANSCRIPTION_STATUS.Pending) {
    return (
      <TranscriptMessage>
        <Icons.LoaderCircle className="size-4 animate-spin" />
        {t('visits.fullTranscript.generating')}
      </TranscriptMessage>
    )
  }
  if (status !== ENHANCED_TRANSCRIPTION_STATUS.Ready && canGenerate) {
    const hasFailed = status === ENHANCED_TRANSCRIPTION_STATUS.Failed
    return (
      <div className="grid justify-items-start gap-3">
        {hasFailed && <TranscriptMessage>{t('visits.fullTranscript.generateError')}</TranscriptMessage>}
        <GenerateButton
          visitId={visit.id}
          label={t(`visits.fullTranscript.${hasFailed ? 'tryAgain' : 'generate'}`)}
        />
      </div>
    )
  }
  return enhancedTranscription?.transcript.trim() ? (
    <EnhancedTranscriptAudit {...enhancedTranscription} />
  ) : (
    <TranscriptMessage>{t('visits.fullTranscript.enhancedEmpty')}</TranscriptMessage>
  )
}

function GenerateButton({ visitId, label }: { visitId: number; label: string }) {
  const { mutate: generate, isPending } = useGenerateEnhancedTranscription()
  return (
    <Button size="sm" variant="secondary" isLoading={isPending} onClick={() => generate(visitId)}>
      {label}
    </Button>
  )
}

function EnhancedTranscriptAudit({ transcript, substitutions, unclassified }: EnhancedTranscription) {
  return (
    <div className="grid gap-6 text-sm leading-relaxed">
      <div className="grid gap-4">
        {toParagraphs(transcript).map((paragraph, index) => (
          <p key={index}>{markUncertain(paragraph)}</p>
        ))}
      </div>
      {(substitutions.length > 0 || unclassified.length > 0) && (
        <Accordion.Root type="single" collapsible>
          <Accordion.Item value="audit">
            <Accordion.Header>
              <Accordion.Trigger>{t('visits.fullTranscript.auditTitle')}</Accordion.Trigger>
            </Accordion.Header>
            <Accordion.Content className="grid gap-4">
              <AuditList title={t('visits.fullTranscript.substitutionsTitle')}>
                {substitutions.map(({ original, corregido: corrected, motivo: reason }, index) => (
                  <li key={index}>
                    <s className="text-base-foreground-placeholder">{original}</s> → {corrected} ({reason})
                  </li>
                ))}
              </AuditList>
              <AuditList title={t('visits.fullTranscript.unclassifiedTitle')}>
                {unclassified.map((fragment, index) => (
                  <li key={index}>{fragment}</li>
                ))}
              </AuditList>
            </Accordion.Content>
          </Accordion.Item>
        </Accordion.Root>
      )}
    </div>
  )
}

const AuditList = ({ title, children }: { title: string; children: ReactNode[] }) =>
  children.length > 0 && (
    <section>
      <h4 className="font-semibold">{title}</h4>
      <ul className="list-disc pl-5">{children}</ul>
    </section>
  )

/** The backend writes `[?: …]` around words that it is not sure of. */
const markUncertain = (paragraph: string) =>
  paragraph.split(/\[\?:\s*([^\]]*)\]/).map((part, index) =>
    index % 2 === 1 ? (
      <mark key={index} className="rounded-xs bg-disable-background px-1 text-base-foreground-muted">
        {part}
      </mark>
    ) : (
      part
    ),
  )
