import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

interface ContinueReplyButtonProps {
  isDisabled: boolean
  onClick: () => void
}

export const ContinueReplyButton = ({ isDisabled, onClick }: ContinueReplyButtonProps) => (
  <Button variant="secondary" size="sm" PrefixIcon={<Icons.Play />} disabled={isDisabled} onClick={onClick}>
    {t('chat.continue.action')}
  </Button>
)
