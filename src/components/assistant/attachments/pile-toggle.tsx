import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

interface PileToggleProps {
  isExpanded: boolean
  onToggle: () => void
}

export const PileToggle = ({ isExpanded, onToggle }: PileToggleProps) => (
  <IconButton
    size="xs"
    icon={isExpanded ? <Icons.ChevronUp /> : <Icons.ChevronDown />}
    aria-label={t(isExpanded ? 'chat.attachments.hideFiles' : 'chat.attachments.showFiles')}
    aria-expanded={isExpanded}
    onClick={onToggle}
  />
)
