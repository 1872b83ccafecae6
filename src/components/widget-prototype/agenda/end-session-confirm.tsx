/*
 * Asks whether a session should really be ended, in the same status block the agenda uses for its
 * messages. It holds no state and ends nothing itself: both buttons call back, and the caller
 * decides what happens next.
 */
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { WidgetStatusBlock } from './widget-status-block'

type EndSessionConfirmProps = { onCancel: () => void; onConfirm: () => void }

export const EndSessionConfirm = ({ onCancel, onConfirm }: EndSessionConfirmProps) => (
  <WidgetStatusBlock
    icon={Icons.LogOut}
    title={t('notch.endConfirm.title')}
    description={t('notch.endConfirm.subtitle')}
    action={
      <div className="flex gap-2">
        <Button variant="secondary" size="sm" onClick={onCancel}>
          {t('notch.endConfirm.cancel')}
        </Button>
        <Button variant="danger" size="sm" onClick={onConfirm}>
          {t('notch.endConfirm.confirm')}
        </Button>
      </div>
    }
  />
)
