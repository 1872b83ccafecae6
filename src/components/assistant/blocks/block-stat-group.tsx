import { tv } from 'tailwind-variants'
import type { BlockProps } from '@/services/assistant'
import { formatStatDelta, statGroupColumns } from './block-values'

const statGroupVariants = tv({
  base: 'grid gap-2 @md:flex @md:flex-wrap',
  variants: { columns: { 1: 'grid-cols-1', 2: 'grid-cols-2', 3: 'grid-cols-3' } },
})

export const BlockStatGroup = ({ stats }: BlockProps<'StatGroup'>) => (
  <dl
    data-slot="generative-ui-block"
    className={statGroupVariants({ columns: statGroupColumns(stats.length) })}
  >
    {stats.map((stat, index) => (
      <Stat key={index} {...stat} />
    ))}
  </dl>
)

const Stat = ({ label, value, delta, hint }: BlockProps<'StatGroup'>['stats'][number]) => (
  <div className="min-w-0 rounded-lg border border-base-border bg-base-background p-3 @md:min-w-36 @md:flex-1">
    <dt className="text-xs text-base-foreground-muted">{label}</dt>
    <dd className="text-xl font-semibold wrap-anywhere">{value}</dd>
    {delta && <dd className="text-sm tabular-nums">{formatStatDelta(delta)}</dd>}
    {hint && <dd className="text-xs text-base-foreground-muted">{hint}</dd>}
  </div>
)
