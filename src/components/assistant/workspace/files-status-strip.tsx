import { AnimatePresence, motion, useReducedMotion } from 'motion/react'
import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { Spinner } from '@/components/kit/status/spinner'
import { t } from '@/i18n'

/** Takes back the gap above it. */
const FOLDED = { height: 0, marginTop: -12, opacity: 0 }
const OPEN = { height: 'auto', marginTop: 0, opacity: 1 }
const FOLDING = { duration: 0.32, ease: [0.22, 1, 0.36, 1] } as const

/** How many files are at work, or went wrong. Nothing for none. */
export function FilesStatusStrip({ count, tone }: { count: number; tone: 'processing' | 'failed' }) {
  const isStill = useReducedMotion()
  const isFailed = tone === 'failed'
  return (
    <AnimatePresence initial={false}>
      {count > 0 && (
        <motion.div
          role="status"
          className="shrink-0 overflow-hidden"
          initial={FOLDED}
          animate={OPEN}
          exit={FOLDED}
          transition={isStill ? { duration: 0 } : FOLDING}
        >
          <p
            className={cn(
              'flex items-center gap-2 rounded-lg px-3 py-2 text-xs font-medium',
              isFailed
                ? 'bg-danger-background-subtle text-danger-foreground-subtle'
                : 'bg-brand-background-subtle text-brand-foreground-subtle',
            )}
          >
            {isFailed ? (
              <Icons.AlertCircle aria-hidden className="size-3.5 shrink-0" />
            ) : (
              <Spinner size="xs" />
            )}
            {t(`patientFiles.summary.${tone}`, { count })}
          </p>
        </motion.div>
      )}
    </AnimatePresence>
  )
}
