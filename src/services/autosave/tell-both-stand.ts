import { toast } from 'sonner'
import { t } from '@/i18n'

// A text may stand open on two devices. Before the first save after a pause, each takes over what the other has stored.

/** So long after a text was read or saved here, another device may have changed it. */
export const HEARD_FOR_MS = 15_000

export const tellBothStand = () => void toast.warning(t('noteEditing.changedMeanwhile'), { duration: 15_000 })
