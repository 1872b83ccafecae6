import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Popover } from '@/components/kit/overlays/popover'
import { t } from '@/i18n'

export const SyncedCalendarsMenu = ({ names }: { names: readonly string[] }) => (
  <Popover.Root>
    <Popover.Trigger asChild>
      <Button variant="tertiary" size="inline" SuffixIcon={<Icons.ChevronDown />}>
        {t('visits.calendar.layer.calendarCount', { count: names.length })}
      </Button>
    </Popover.Trigger>
    <Popover.Content
      align="start"
      aria-label={t('visits.calendar.layer.syncedCalendars')}
      className="max-h-72 w-auto max-w-72 p-3"
    >
      <ul aria-label={t('visits.calendar.layer.syncedCalendars')} className="ph-no-capture grid gap-1.5">
        {names.map((name, index) => (
          // Two calendars can have one name.
          <li key={`${name}-${index}`} className="break-words">
            {name}
          </li>
        ))}
      </ul>
    </Popover.Content>
  </Popover.Root>
)
