/*
 * Gives a notification card its colours by tone and its icon by tone and category.
 */
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import type { CardCategory, CardTone, WidgetCardModel } from './card-model'

/**
 * Class names are written out in full because Tailwind finds them by scanning the source; names
 * put together at run time would get no styles. The Record type makes a tone without an entry a
 * compile error.
 */
export const CARD_TONES: Record<CardTone, Record<'border' | 'drain' | 'chip', string>> = {
  critical: {
    border: 'border-danger-border',
    drain: 'bg-danger-ring',
    chip: 'bg-danger-background-subtle text-danger-foreground-subtle',
  },
  info: {
    border: 'border-brand-border',
    drain: 'bg-brand-ring',
    chip: 'bg-brand-background-subtle text-brand-foreground-subtle',
  },
  success: {
    border: 'border-success-border',
    drain: 'bg-success-ring',
    chip: 'bg-success-background-subtle text-success-foreground-subtle',
  },
  warning: {
    border: 'border-warning-border',
    drain: 'bg-warning-ring',
    chip: 'bg-warning-background-subtle text-warning-foreground-subtle',
  },
}

const CATEGORY_ICONS: Record<CardCategory, Icon> = {
  call: Icons.Video,
  reminder: Icons.Calendar,
  result: Icons.CircleCheck,
  session: Icons.Bell,
}

/**
 * Urgency comes before category: a critical session card gets the alert circle, not the bell,
 * while an info reminder gets the calendar.
 */
export function getCardIcon({ tone, category }: WidgetCardModel) {
  if (tone === 'critical') return Icons.AlertCircle
  return tone === 'warning' ? Icons.TriangleAlert : CATEGORY_ICONS[category]
}
