import { useState } from 'react'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { LinkPatientDialog } from './link-patient-dialog'
import { UnlinkPatientDialog } from './unlink-patient-dialog'

type VisitPatientMenuProps = { visitId: number; patientName: string | null; surface: string }

/** What can be done about the patient of a visit. */
export function VisitPatientMenu({ visitId, patientName, surface }: VisitPatientMenuProps) {
  const [dialog, setDialog] = useState<'change' | 'unlink' | null>(null)
  const shared = { visitId, surface, onClose: () => setDialog(null) }
  return (
    <>
      <DropdownMenu.Root modal={false}>
        <DropdownMenu.Trigger asChild>
          <IconButton
            size="xs"
            icon={<Icons.EllipsisVertical />}
            aria-label={t('visitDetail.patientMenu.openMenu')}
          />
        </DropdownMenu.Trigger>
        <DropdownMenu.Content align="end" density="compact">
          <DropdownMenu.Item onSelect={() => setDialog('change')}>
            <Icons.ArrowLeftRight />
            {t('visitDetail.patientMenu.changePatient')}
          </DropdownMenu.Item>
          <DropdownMenu.Item onSelect={() => setDialog('unlink')}>
            <Icons.Unlink />
            {t('visitDetail.patientMenu.unlinkPatient')}
          </DropdownMenu.Item>
        </DropdownMenu.Content>
      </DropdownMenu.Root>
      {dialog === 'change' && <LinkPatientDialog {...shared} isChangingPatient />}
      {dialog === 'unlink' && <UnlinkPatientDialog {...shared} patientName={patientName} />}
    </>
  )
}
