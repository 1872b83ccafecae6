import type { ReactNode } from 'react'
import { PlanCard, type PlanItem } from '@/components/kit/status/plan-card'
import { t } from '@/i18n'
import { PLAN_TODO_STATUS, type Plan } from '@/services/assistant'

type RunPlanCardProps = {
  plan: Plan
  isLive: boolean
  /** The run was stopped, failed or reached its limit. */
  isCutShort: boolean
  children: ReactNode
}

export function RunPlanCard({ plan: { todos }, isLive, isCutShort, children }: RunPlanCardProps) {
  const isOver = isCutShort && !isLive
  const items = todos.map(({ content, status }): PlanItem => {
    const isReached = !isOver || status === PLAN_TODO_STATUS.completed
    return { label: content, status: isReached ? status : 'not_reached' }
  })
  const isDone = todos.every(({ status }) => status === PLAN_TODO_STATUS.completed)
  const finishedTitle = isDone ? t('chat.timeline.planExecuted') : t('chat.timeline.plan')
  return (
    <PlanCard
      title={isLive ? t('chat.timeline.planExecuting') : finishedTitle}
      items={items}
      isSpinning={isLive}
    >
      {children}
    </PlanCard>
  )
}
