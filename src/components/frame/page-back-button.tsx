import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { useGoBack } from '@/hooks/use-go-back'
import { t } from '@/i18n'

/** One step back in the history, or where the page itself leads. A narrow page shows the arrow alone. */
export function PageBackButton({
  onBack,
  children = t('common.back'),
}: {
  onBack?: () => void
  children?: string
}) {
  const goBack = useGoBack()
  return (
    <Button
      variant="tertiary"
      size="sm"
      PrefixIcon={<Icons.ArrowLeft />}
      aria-label={t('common.back')}
      className="narrow:size-8 narrow:min-w-0 narrow:p-0"
      onClick={onBack ?? goBack}
    >
      <span className="narrow:hidden">{children}</span>
    </Button>
  )
}
