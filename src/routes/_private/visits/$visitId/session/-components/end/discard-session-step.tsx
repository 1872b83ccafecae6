import { Button } from '@/components/kit/actions/button'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

type DiscardSessionStepProps = { isDiscarding: boolean; onConfirm: () => void; onCancel: () => void }

export const DiscardSessionStep = ({ isDiscarding, onConfirm, onCancel }: DiscardSessionStepProps) => (
  <>
    <CenteredDialogHeader
      icon={<IconBadge icon={Icons.Trash} tone="danger" size="lg" />}
      title={t('visits.discardSessionDialog.title')}
      description={t('visits.discardSessionDialog.description')}
    />
    <div className="grid gap-2">
      <Button variant="danger" isLoading={isDiscarding} onClick={onConfirm}>
        {t('visits.discardSessionDialog.confirm')}
      </Button>
      <Button variant="secondary" disabled={isDiscarding} onClick={onCancel}>
        {t('common.cancel')}
      </Button>
    </div>
  </>
)
