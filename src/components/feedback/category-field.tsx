import { useId } from 'react'
import { useController, type Control } from 'react-hook-form'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { FeedbackValues } from '@/services/feedback'

const FEEDBACK_CATEGORY_OPTIONS = [
  { value: 'bug', icon: Icons.AlertCircle },
  { value: 'idea', icon: Icons.Lightbulb },
  { value: 'other', icon: Icons.CircleHelp },
] as const

export function CategoryField({ control }: { control: Control<FeedbackValues> }) {
  const labelId = useId()
  const { field } = useController({ control, name: 'category' })
  return (
    <div role="group" aria-labelledby={labelId} className="grid gap-2">
      <span id={labelId} className="text-sm font-medium">
        {t('feedback.categoryLabel')}
      </span>
      <div className="flex flex-wrap gap-2">
        {FEEDBACK_CATEGORY_OPTIONS.map(({ value, icon: CategoryIcon }) => (
          <Button
            key={value}
            variant="chip"
            size="sm"
            PrefixIcon={<CategoryIcon />}
            aria-pressed={field.value === value}
            onClick={() => field.onChange(value)}
          >
            {t(`feedback.categories.${value}`)}
          </Button>
        ))}
      </div>
    </div>
  )
}
