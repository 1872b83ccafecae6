import { isSameDay } from 'date-fns'
import { toast } from 'sonner'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Skeleton } from '@/components/kit/status/skeleton'
import { formatTimeRange } from '@/components/visit/time-range'
import { t } from '@/i18n'
import { formatShortDateTime } from '@/i18n/dates'
import {
  useLinkedCalendarEvent,
  useUnlinkCalendarEvent,
  type LinkedCalendarEvent,
  type Visit,
} from '@/services/visits'

type LinkedCalendarEventCardProps = { visit: Pick<Visit, 'id' | 'startDate'>; canUnlink: boolean }

/** The event of the clinician's calendar that the visit stands for. */
export function LinkedCalendarEventCard({ visit, canUnlink }: LinkedCalendarEventCardProps) {
  const { data: event, isPending } = useLinkedCalendarEvent(visit.id)
  if (isPending) return <Skeleton className="h-5 w-56 max-w-full" />
  if (event === null) return null
  return (
    <div className="flex min-w-0 items-center gap-1.5 text-sm text-base-foreground-muted">
      <Icons.GoogleCalendarLogoIcon className="size-4 shrink-0" />
      {event?.isAvailable ? (
        <EventText event={event} visit={visit} />
      ) : (
        t('visitDetail.linkedCalendarEvent.unavailable')
      )}
      {canUnlink && <UnlinkMenu visitId={visit.id} />}
    </div>
  )
}

type EventTextProps = { event: LinkedCalendarEvent; visit: Pick<Visit, 'startDate'> }

function EventText({ event: { title, startAt, endAt }, visit }: EventTextProps) {
  const name = title || t('visitDetail.calendarEventSuggestion.untitled')
  return (
    <div className="dotted-row min-w-0 md:flex-nowrap">
      <span title={name} className="truncate">
        <span className="sr-only">{t('visitDetail.linkedCalendarEvent.label')}</span> {name}
      </span>
      {startAt && endAt && (
        <span className="text-base-foreground-placeholder md:shrink-0">
          {/* A session may be held on another day than its event. */}
          {isSameDay(startAt, visit.startDate)
            ? formatTimeRange(startAt, endAt)
            : formatShortDateTime(startAt)}
        </span>
      )}
    </div>
  )
}

function UnlinkMenu({ visitId }: { visitId: number }) {
  const { mutate: unlink, isPending } = useUnlinkCalendarEvent({
    onSuccess: () =>
      toast.success(t('visitDetail.linkedCalendarEvent.unlinkSuccess'), {
        description: t('visitDetail.linkedCalendarEvent.unlinkSuccessDescription'),
      }),
    onError: () => toast.error(t('visitDetail.linkedCalendarEvent.unlinkError')),
  })
  return (
    <DropdownMenu.Root modal={false}>
      <DropdownMenu.Trigger asChild>
        <IconButton
          size="xs"
          icon={<Icons.EllipsisVertical />}
          aria-label={t('visitDetail.linkedCalendarEvent.openMenu')}
          disabled={isPending}
        />
      </DropdownMenu.Trigger>
      <DropdownMenu.Content align="end" density="compact">
        <DropdownMenu.Item onSelect={() => unlink(visitId)}>
          <Icons.Unlink />
          {t('visitDetail.linkedCalendarEvent.unlink')}
        </DropdownMenu.Item>
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}
