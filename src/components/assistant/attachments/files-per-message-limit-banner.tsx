import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { t } from '@/i18n'

/** Some files were left out, because a message takes only so many. */
export const FilesPerMessageLimitBanner = ({ limit }: { limit: number }) => (
  <Banner
    variant="warning"
    placement="compact"
    role="status"
    icon={Icons.Paperclip}
    title={t('chat.attachments.limitBanner.title', { count: limit })}
    description={t('chat.attachments.limitBanner.description')}
  />
)
