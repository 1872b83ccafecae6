import { GuestAvatar } from '@/components/kit/data/guest-avatar'
import { formatPatientName, type Patient } from '@/services/patients'
import { getInitials } from '@/utils/initials'

export function PatientAvatar({ patient }: { patient: Pick<Patient, 'firstName' | 'lastName'> }) {
  const name = formatPatientName(patient) ?? ''
  return <GuestAvatar size="md" initials={getInitials(name)} label={name} />
}
