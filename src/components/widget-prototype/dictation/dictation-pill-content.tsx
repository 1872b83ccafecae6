/*
 * Draws the inside of the pill during a dictation: an icon for the state, cross-faded at each
 * change, and a finish button while the dictation is latched. The accessible label comes from
 * getDictationCopy, because the icons themselves are hidden from screen readers.
 */
import { AnimatePresence, motion } from 'motion/react'
import type { RefObject } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Spinner } from '@/components/kit/status/spinner'
import { Waveform } from '@/components/kit/status/waveform'
import { t } from '@/i18n'
import type { DictateActivity } from '@desktop/bridge-records'
import { PillActionButton } from '../tide/pill-action-button'
import { getDictationCopy } from './dictation-copy'

const CROSS_FADE = { duration: 0.16 }
/**
 * Serves as both the start of the entering icon and the end of the leaving one. The two lie on top
 * of each other during the fade, so the pill keeps its width.
 */
const SMALL = { opacity: 0, scale: 0.6 }

type DictationPillContentProps = {
  /**
   * The state is the key of the animated element, so a change of state swaps the icon while a
   * change of latched alone does not. If latched holds through transcribing, as
   * mergeDictationActivity makes it, the button stays in place but disabled.
   */
  dictation: DictateActivity
  /**
   * Passed down as a ref, so a new level reaches the waveform without rendering the pill.
   */
  levelRef: RefObject<number>
  onFinish: () => void
}

/** What the pill shows of a dictation; a hands-free one ends here. */
export const DictationPillContent = ({ dictation, levelRef, onFinish }: DictationPillContentProps) => (
  <>
    <span role="status" aria-label={getDictationCopy(dictation)?.status} className="relative size-6 shrink-0">
      <AnimatePresence initial={false}>
        <motion.span
          key={dictation.state}
          className="absolute inset-0 grid place-items-center"
          initial={SMALL}
          animate={{ opacity: 1, scale: 1 }}
          exit={SMALL}
          transition={CROSS_FADE}
        >
          <StateIcon state={dictation.state} levelRef={levelRef} />
        </motion.span>
      </AnimatePresence>
    </span>
    {dictation.latched && (
      <PillActionButton
        aria-label={t('widget.dictation.finish')}
        disabled={dictation.state === 'transcribing'}
        onClick={onFinish}
      >
        <Icons.Square aria-hidden className="size-3 fill-current" />
      </PillActionButton>
    )}
  </>
)

function StateIcon({ state, levelRef }: Pick<DictateActivity, 'state'> & { levelRef: RefObject<number> }) {
  switch (state) {
    case 'error':
      return <Icons.TriangleAlert aria-hidden />
    case 'blocked':
      return <Icons.AlertCircle aria-hidden />
    case 'cancelled':
      return <Icons.X aria-hidden />
    case 'done':
      return <Icons.Check aria-hidden />
    case 'transcribing':
      return <Spinner />
    // Idle shares the waveform with listening, but with isRecording false.
    case 'idle':
    case 'listening':
      return <Waveform color="secondary" isRecording={state === 'listening'} levelRef={levelRef} />
  }
}
