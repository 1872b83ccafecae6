import { toast } from 'sonner'
import { t } from '@/i18n'

/** Two devices have changed the same line of a text. */
export const tellBothStand = () => void toast.warning(t('noteEditing.changedMeanwhile'), { duration: 15_000 })
