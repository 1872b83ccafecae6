import { WhatsNewChip } from '@/components/announcements/whats-new-chip'
import { BetweenSessions } from '@/components/live-session/between-sessions'
import { RecordingIndicator } from '@/components/live-session/recording-indicator'
import { RefusedWordsDialog } from '@/components/unfinished-work/refused-words-dialog'
import { AnalyticsSourceProvider } from '@/services/analytics'
import { useMayRecord } from '@/services/workspace'
import { SOURCE } from '@desktop/analytics-source'
import { ActiveSessionConfirmHost } from './active-session-confirm-host'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { ExtensionSourceScope } from './extension-source-scope'
import { GlobalDialogs } from './global-dialogs'
import { StoppedUploadWatcher } from './stopped-upload-watcher'
import { TranscriptReadyWatcher } from './transcript-ready-watcher'

/** What floats above every signed-in page, the later ones over the earlier ones. */
export function GlobalPieces() {
  const mayRecord = useMayRecord()
  return (
    <>
      {mayRecord && (
        <AnalyticsSourceProvider value={SOURCE.NOTCH}>
          <ActiveSessionConfirmHost />
        </AnalyticsSourceProvider>
      )}
      {mayRecord && !IS_DESKTOP_APP && <ExtensionSourceScope />}
      <WhatsNewChip />
      {mayRecord && <RecordingIndicator />}
      <TranscriptReadyWatcher />
      <StoppedUploadWatcher />
      <BetweenSessions>
        <GlobalDialogs />
        <RefusedWordsDialog />
      </BetweenSessions>
    </>
  )
}
