import type { ReactNode } from 'react'
import { Card } from '@/components/kit/status/card'

type StatCardProps = { label: string; value: number; hint?: string; action?: ReactNode }

export const StatCard = ({ label, value, hint, action }: StatCardProps) => (
  <Card className="flex flex-wrap items-end justify-between gap-3 border border-base-border p-5 shadow-none">
    <div className="grid gap-1">
      <p className="text-sm text-base-foreground-muted">{label}</p>
      <p className="text-3xl font-semibold tabular-nums">{value}</p>
      {hint && <p className="text-sm text-base-foreground-muted">{hint}</p>}
    </div>
    {action}
  </Card>
)
