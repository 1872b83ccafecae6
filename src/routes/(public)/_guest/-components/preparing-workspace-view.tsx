import { t } from '@/i18n'
import { WorkingView } from '../../-components/working-view'

export const PreparingWorkspaceView = () => <WorkingView text={t('login.preparingWorkspace')} />
