import { Checkbox } from '@/components/kit/forms/checkbox'
import { Label } from '@/components/kit/forms/label'
import { t } from '@/i18n'
import { useUiStore } from '@/services/layout'

/** From the next session on, the browser's own question comes at once. */
export function HideInstructions() {
  const isHidden = useUiStore((ui) => ui.hasHiddenMeetingShareInstructions)
  const hide = useUiStore((ui) => ui.setHasHiddenMeetingShareInstructions)
  return (
    <Label className="flex items-center gap-2 py-2 font-normal sm:me-auto">
      <Checkbox checked={isHidden} onCheckedChange={(checked) => hide(checked === true)} />
      {t('patientAudio.share.doNotShowAgain')}
    </Label>
  )
}
