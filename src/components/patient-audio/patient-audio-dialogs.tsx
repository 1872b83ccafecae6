import { Dialog } from '@/components/kit/overlays/dialog'
import { useLastPresent } from '@/hooks/use-last-present'
import { PATIENT_AUDIO_RESULT, useRequestStore } from '@/services/patient-audio'
import { ChoiceDialog } from './choice-dialog'
import { ComputerRequiredDialog } from './computer-required-dialog'
import { ExtensionWaitDialog } from './extension-wait-dialog'
import { ShareTabDialog } from './share-tab-dialog'
import { SpeakerModeDialog } from './speaker-mode-dialog'

const DIALOGS = {
  extensionWait: ExtensionWaitDialog,
  choice: ChoiceDialog,
  share: ShareTabDialog,
  speakerMode: SpeakerModeDialog,
  computerRequired: ComputerRequiredDialog,
}

/** One window for all questions of a request, so that going back and forth only changes what it holds. */
export function PatientAudioDialogs() {
  const open = useRequestStore(({ request }) => (request?.dialog ? request : null))
  const request = useLastPresent(open)
  const Question = request?.dialog && DIALOGS[request.dialog]
  return (
    <Dialog.Root
      open={open !== null}
      onOpenChange={(isOpen) => !isOpen && open?.answer(PATIENT_AUDIO_RESULT.CANCELLED)}
    >
      <Dialog.Content size="medium" initialFocus="content">
        {Question && <Question request={request} />}
      </Dialog.Content>
    </Dialog.Root>
  )
}
