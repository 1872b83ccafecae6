import { useRef, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Tabs } from '@/components/kit/data/tabs'
import { usePdfExport } from '@/components/pdf/use-pdf-export'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useCopyToClipboard } from '@/hooks/use-copy-to-clipboard'
import { t } from '@/i18n'
import { useMe } from '@/services/users'
import { ENHANCED_TRANSCRIPTION_STATUS, type VisitDetail } from '@/services/visits'
import { NOTE_COLUMN } from '../notes/note-column'
import { EnhancedTranscript, toParagraphs } from './enhanced-transcript'
import { missingTranscriptText, RawTranscript } from './raw-transcript'
import { TranscriptSearchBar } from './transcript-search-bar'
import { useSearchKeys } from './use-search-keys'
import { useTranscriptSearch } from './use-transcript-search'

type FullTranscriptPanelProps = { visit: VisitDetail; isRecorder: boolean; canResume: boolean }

/** Everything that was said. */
export function FullTranscriptPanel({ visit, isRecorder, canResume }: FullTranscriptPanelProps) {
  const panel = useRef<HTMLDivElement>(null)
  const searchField = useRef<HTMLInputElement>(null)
  const { data: isTester } = useMe({ select: ({ isTestingUser }) => isTestingUser })
  const [view, setView] = useState<'raw' | 'enhanced'>('raw')
  const [isSearchOpen, setSearchOpen] = useState(false)
  const search = useTranscriptSearch(visit.transcription)
  const paragraphs = view === 'raw' ? rawParagraphs(visit) : enhancedParagraphs(visit)
  const canSearch = view === 'raw' && paragraphs.length > 0

  function closeSearch() {
    setSearchOpen(false)
    search.updateQuery('')
  }
  function openSearch() {
    setSearchOpen(true)
    searchField.current?.select()
  }
  useSearchKeys({ panel, onOpen: canSearch ? openSearch : undefined, onClose: closeSearch })

  return (
    <Tabs.Root
      ref={panel}
      variant="segmented"
      size="sm"
      value={view}
      onValueChange={(chosen) => {
        setView(chosen === 'enhanced' ? 'enhanced' : 'raw')
        closeSearch()
      }}
    >
      <div
        data-page-bar
        className="sticky top-0 z-10 flex flex-wrap items-center justify-end gap-2 bg-base-background py-2"
      >
        {isTester && (
          <Tabs.List aria-label={t('visits.tabs.fullTranscript')} className="mr-auto">
            <Tabs.Trigger value="raw">{t('visits.fullTranscript.viewRaw')}</Tabs.Trigger>
            <Tabs.Trigger value="enhanced">{t('visits.fullTranscript.viewEnhanced')}</Tabs.Trigger>
          </Tabs.List>
        )}
        <Button
          size="sm"
          variant="tertiary"
          PrefixIcon={<Icons.Search />}
          aria-pressed={isSearchOpen}
          disabled={!canSearch}
          onClick={isSearchOpen ? closeSearch : openSearch}
        >
          {t('visits.fullTranscript.search.button')}
        </Button>
        <TranscriptExports visit={visit} paragraphs={paragraphs} />
        {isSearchOpen && (
          <div className="flex w-full justify-end">
            <TranscriptSearchBar search={search} inputRef={searchField} onClose={closeSearch} />
          </div>
        )}
      </div>
      <Tabs.Content value="raw" className={NOTE_COLUMN}>
        <RawTranscript visit={visit} search={search} isRecorder={isRecorder} canResume={canResume} />
      </Tabs.Content>
      <Tabs.Content value="enhanced" className={NOTE_COLUMN}>
        <EnhancedTranscript visit={visit} canGenerate={isRecorder} />
      </Tabs.Content>
    </Tabs.Root>
  )
}

const rawParagraphs = (visit: VisitDetail) =>
  missingTranscriptText(visit) ? [] : visit.transcription.map(({ text }) => text)

const enhancedParagraphs = ({ enhancedTranscription, enhancedTranscriptionStatus }: VisitDetail) =>
  enhancedTranscriptionStatus === ENHANCED_TRANSCRIPTION_STATUS.Ready
    ? toParagraphs(enhancedTranscription?.transcript ?? '')
    : []

function TranscriptExports({ visit, paragraphs }: { visit: VisitDetail; paragraphs: readonly string[] }) {
  const { exportTranscript, isExporting } = usePdfExport()
  const { copied, copy } = useCopyToClipboard({
    successMessage: t('visits.fullTranscript.copySuccess'),
    errorMessage: t('visits.fullTranscript.copyError'),
  })
  const isEmpty = paragraphs.length === 0

  async function exportPdf() {
    const isSaved = await exportTranscript({ paragraphs, visit })
    if (isSaved) track(ANALYTICS_EVENT.TRANSCRIPT_EXPORTED, { visit_id: visit.id })
  }

  return (
    <>
      <Button
        size="sm"
        variant="tertiary"
        PrefixIcon={copied ? <Icons.Check /> : <Icons.Copy />}
        disabled={isEmpty}
        onClick={() => void copy(paragraphs.join('\n\n'))}
      >
        {t('visits.fullTranscript.copy')}
      </Button>
      <Button
        size="sm"
        variant="tertiary"
        PrefixIcon={<Icons.FileText />}
        disabled={isEmpty}
        isLoading={isExporting}
        onClick={() => void exportPdf()}
      >
        {t('visits.fullTranscript.exportPdf')}
      </Button>
    </>
  )
}
