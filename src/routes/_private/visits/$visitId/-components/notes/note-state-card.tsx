import { useNavigate } from '@tanstack/react-router'
import type { ComponentProps, ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'

type NoteStateCardProps = Pick<
  ComponentProps<typeof EmptyState>,
  'icon' | 'title' | 'description' | 'tone'
> & {
  /** In front of the way home. */
  actions?: ReactNode
}

/** Stands where a note would be, and says why there is none. */
export function NoteStateCard({ actions, ...state }: NoteStateCardProps) {
  const navigate = useNavigate()
  return (
    <EmptyState
      {...state}
      bordered={false}
      className="py-16"
      action={
        <div className="flex flex-wrap justify-center gap-2">
          {actions}
          <Button size="sm" variant="tertiary" onClick={() => void navigate({ to: '/' })}>
            {t('visitNote.backToHome')}
          </Button>
        </div>
      }
    />
  )
}
