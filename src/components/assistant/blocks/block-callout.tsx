import { tv } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { BlockProps } from '@/services/assistant'

const ICON_BY_TONE = {
  info: Icons.Info,
  warning: Icons.TriangleAlert,
  danger: Icons.AlertCircle,
  success: Icons.CheckCircle,
}

const calloutVariants = tv({
  slots: {
    root: 'flex gap-3 rounded-lg border-s-4 p-3',
    icon: 'mt-0.5 size-4 shrink-0',
  },
  variants: {
    tone: {
      info: { root: 'border-brand-ring bg-brand-background-subtle', icon: 'text-brand-ring' },
      warning: { root: 'border-warning-ring bg-warning-background-subtle', icon: 'text-warning-ring' },
      danger: { root: 'border-danger-ring bg-danger-background-subtle', icon: 'text-danger-ring' },
      success: { root: 'border-success-ring bg-success-background-subtle', icon: 'text-success-ring' },
    },
  },
})

export function BlockCallout({ tone, title, body }: BlockProps<'Callout'>) {
  const Icon = ICON_BY_TONE[tone]
  const classes = calloutVariants({ tone })
  return (
    <section
      data-slot="generative-ui-block"
      aria-label={`${t(`chat.generativeUi.callout.tone.${tone}`)}: ${title}`}
      className={classes.root()}
    >
      <Icon aria-hidden className={classes.icon()} />
      <div className="min-w-0 text-sm wrap-anywhere">
        <h3 className="font-semibold">{title}</h3>
        <p>{body}</p>
      </div>
    </section>
  )
}
