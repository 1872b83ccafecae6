import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { MIC_PERMISSION_ACTION } from '@/services/microphone'
import type { MicRecovery } from '../../-session/use-mic-recovery'
import { MicrophonePermissionElement } from './microphone-permission-element'

/** The one press that helps in this browser, where there is one. */
export function MicRecoveryAction({ recovery }: { recovery: MicRecovery }) {
  switch (recovery.action) {
    case MIC_PERMISSION_ACTION.ELEMENT:
      return <MicrophonePermissionElement onGranted={() => void recovery.recoverWithElement()} />
    case MIC_PERMISSION_ACTION.RELOAD:
      return (
        <Button size="sm" PrefixIcon={<Icons.RefreshCw />} onClick={recovery.askAgain}>
          {t('microphone.blocked.askAgain')}
        </Button>
      )
    case MIC_PERMISSION_ACTION.STEPS:
      return null
  }
}
