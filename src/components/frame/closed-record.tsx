import { Link, type LinkProps } from '@tanstack/react-router'
import { useEffect, type ComponentProps } from 'react'
import { Button } from '@/components/kit/actions/button'
import { EmptyState } from '@/components/kit/status/empty-state'
import { keepWordsOfClosedPage } from '@/services/unfinished-work'

type ClosedRecordProps = Pick<ComponentProps<typeof EmptyState>, 'icon' | 'title' | 'description'> & {
  /** Where work goes on. */
  back: { to: LinkProps['to']; label: string }
  'data-slot'?: string
}

/** In place of a record that this person may not read, or that is no longer there: asking again won't help. */
export function ClosedRecord({ back, 'data-slot': slot, ...shown }: ClosedRecordProps) {
  useEffect(() => void keepWordsOfClosedPage(), [])
  return (
    <div data-slot={slot} className="grid grow place-items-center p-4">
      <EmptyState
        isPage
        bordered={false}
        {...shown}
        action={
          <Button asChild size="sm" variant="secondary">
            <Link to={back.to}>{back.label}</Link>
          </Button>
        }
      />
    </div>
  )
}
