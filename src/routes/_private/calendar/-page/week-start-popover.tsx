import { useId, useState, type ReactNode } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { RadioGroup } from '@/components/kit/forms/radio-group'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { Popover } from '@/components/kit/overlays/popover'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'
import { useMe, useUpdateWeekStart, WEEK_START } from '@/services/users'

const WEEK_START_OPTIONS = [WEEK_START.sunday, WEEK_START.monday]

/** On which day the user's weeks begin, everywhere in the product, and below it what else the calendar lets be set. */
export function WeekStartPopover({ children }: { children: ReactNode }) {
  const id = useId()
  const [isOpen, setOpen] = useState(false)
  const { data: user } = useMe()
  const { mutate: updateWeekStart, isPending } = useUpdateWeekStart({
    onSuccess: () => setOpen(false),
    onError: () => notifyToast('error', t('visits.calendar.weekStart.error')),
  })
  if (!user) return null
  return (
    <Popover.Root open={isOpen} onOpenChange={setOpen}>
      <Tooltip.Root>
        <Tooltip.Trigger asChild>
          <Popover.Trigger asChild>
            <IconButton
              size="sm"
              icon={<Icons.Settings />}
              aria-label={t('visits.calendar.weekStart.settings')}
            />
          </Popover.Trigger>
        </Tooltip.Trigger>
        <Tooltip.Content>{t('visits.calendar.weekStart.settings')}</Tooltip.Content>
      </Tooltip.Root>
      <Popover.Content align="end" aria-labelledby={id} className="grid w-auto max-w-80 gap-3">
        <h3 id={id} className="font-semibold">
          {t('visits.calendar.weekStart.title')}
        </h3>
        <RadioGroup.Root
          aria-labelledby={id}
          value={user.weekStartsOn}
          disabled={isPending}
          onValueChange={(chosen) => {
            const weekStartsOn = WEEK_START_OPTIONS.find((option) => option === chosen)
            if (weekStartsOn) updateWeekStart({ userId: user.id, weekStartsOn })
          }}
        >
          {WEEK_START_OPTIONS.map((option) => (
            <label key={option} className="flex items-center gap-2">
              <RadioGroup.Item value={option}>
                <RadioGroup.Indicator />
              </RadioGroup.Item>
              {t(`visits.calendar.weekStart.options.${option}`)}
            </label>
          ))}
        </RadioGroup.Root>
        {children}
      </Popover.Content>
    </Popover.Root>
  )
}
