import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

export const SendInstructionButton = ({
  isProposing,
  isDisabled,
  onClick,
}: {
  isProposing: boolean
  isDisabled: boolean
  onClick: () => void
}) => (
  <IconButton
    variant="primary"
    size="sm"
    icon={isProposing ? <Icons.LoaderCircle className="animate-spin" /> : <Icons.ArrowUp />}
    aria-label={t('noteAnnotations.box.send')}
    disabled={isDisabled || isProposing}
    onClick={onClick}
  />
)
