import { AnimatePresence, motion, useReducedMotion } from 'motion/react'
import type { ReactNode } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Badge } from '@/components/kit/status/badge'
import { Spinner } from '@/components/kit/status/spinner'
import { t } from '@/i18n'
import { useDictations } from '@/services/dictation'
import { DICTATE_STATE } from '@desktop/dictate-defaults'
import { DictateLevelBars } from './dictate-level-bars'
import { HotkeyKeycap } from './hotkey-keycap'
import { useReportUpdateRequired } from './use-report-update-required'

/** The page of the dictation window. It hears, transcribes and hands the text over for pasting. */
export function DictateOverlay() {
  useReportUpdateRequired()
  const dictation = useDictations()
  const isStill = useReducedMotion()
  const content = contentOf(dictation)
  const small = isStill ? { opacity: 0 } : { opacity: 0, scale: 0.92, y: 8 }
  return (
    <div className="fixed inset-0 flex items-end justify-center">
      <AnimatePresence>
        {content && (
          <motion.div
            role="status"
            initial={small}
            animate={{ opacity: 1, scale: 1, y: 0 }}
            exit={small}
            transition={{ duration: 0.16, ease: 'easeOut' }}
            className="flex h-11 items-center gap-2.5 rounded-full border border-base-border bg-base-background px-4 text-sm font-medium text-base-foreground"
          >
            {content}
          </motion.div>
        )}
      </AnimatePresence>
    </div>
  )
}

function contentOf(dictation: ReturnType<typeof useDictations>): ReactNode {
  switch (dictation.state) {
    case DICTATE_STATE.LISTENING:
      return <Listening {...dictation} />
    case DICTATE_STATE.TRANSCRIBING:
      return (
        <>
          <Spinner />
          {t('dictate.overlay.transcribing')}
        </>
      )
    case DICTATE_STATE.ERROR:
      return (
        <>
          <Icons.TriangleAlert aria-hidden className="size-4 text-danger-foreground-subtle" />
          {t('dictate.overlay.error')}
        </>
      )
    case DICTATE_STATE.BLOCKED:
      return (
        dictation.blockedReason && (
          <>
            <Icons.AlertCircle aria-hidden className="size-4 text-danger-foreground-subtle" />
            {t(`dictate.overlay.blocked.${dictation.blockedReason}`)}
          </>
        )
      )
    case DICTATE_STATE.IDLE:
    case DICTATE_STATE.DONE:
    case DICTATE_STATE.CANCELLED:
      return null
  }
}

const Listening = ({
  language,
  latchedHotkey,
  levelRef,
}: Pick<ReturnType<typeof useDictations>, 'language' | 'latchedHotkey' | 'levelRef'>) => (
  <>
    <DictateLevelBars levelRef={levelRef} />
    {t(latchedHotkey ? 'dictate.overlay.handsFree' : 'dictate.overlay.listening')}
    {language && <Badge size="xs">{language.toUpperCase()}</Badge>}
    {latchedHotkey && (
      <span className="flex items-center gap-1.5 font-normal text-base-foreground-muted">
        <HotkeyKeycap hotkey={latchedHotkey} />
        {t('dictate.overlay.tapToFinish')}
      </span>
    )}
  </>
)
