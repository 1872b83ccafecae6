import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { Patient } from '@/services/patients'

const STARTERS = [
  { key: 'chat.workspace.starters.lastSession', icon: Icons.AudioLines },
  { key: 'chat.workspace.starters.changes', icon: Icons.History },
  { key: 'chat.workspace.starters.followUp', icon: Icons.Calendar },
] as const

interface PatientStartersProps {
  patient: Pick<Patient, 'firstName'>
  isDisabled: boolean
  onPickStarter: (text: string) => void
}

/** First questions for an empty chat about a patient. */
export const PatientStarters = ({ patient, isDisabled, onPickStarter }: PatientStartersProps) => (
  <div className="ph-no-capture flex flex-wrap justify-center gap-2">
    {STARTERS.map(({ key, icon: StarterIcon }) => {
      const text = t(key, { name: patient.firstName })
      return (
        <Button
          key={key}
          variant="chip"
          size="sm"
          PrefixIcon={<StarterIcon />}
          disabled={isDisabled}
          onClick={() => onPickStarter(text)}
        >
          {text}
        </Button>
      )
    })}
  </div>
)
