import { useState } from 'react'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { useStartUnlessSessionActive } from '@/services/live-session'
import { finishInOtherWindows, finishWork, unfinishedWork } from '@/services/unfinished-work'

/** Sound of a long session may still be on its way. */
const FINISHING_TIME_MS = 60_000

async function isEverythingFinished() {
  const withinMs = FINISHING_TIME_MS
  const [isFinishedElsewhere] = await Promise.all([
    finishInOtherWindows({ withinMs, wayOut: 'leavingPage' }),
    finishWork({ withinMs }),
  ])
  return isFinishedElsewhere && !unfinishedWork().some(({ finish }) => finish)
}

/**
 * Whoever joins a clinic leaves their own workspace, and can save nothing there any more. So an open session ends first,
 * after a question; then everything unfinished is finished, in all windows; only then the workspace changes. Draw an
 * `ActiveSessionConfirmDialog` with `activeSessionConfirm`.
 */
export function useChangeWorkspace<Input>(change: (input: Input) => Promise<unknown>) {
  const [isChanging, setChanging] = useState(false)
  const { startUnlessSessionIsActive, activeSessionConfirm } = useStartUnlessSessionActive(
    async (input: Input) => {
      if (await isEverythingFinished()) await change(input)
      else toast.error(t('teams.invitation.refused.unsavedWork'), { duration: 15_000 })
    },
    { intent: 'join' },
  )
  return {
    activeSessionConfirm,
    isChanging,
    changeWorkspace: async (input: Input) => {
      setChanging(true)
      await startUnlessSessionIsActive(input).finally(() => setChanging(false))
    },
  }
}
