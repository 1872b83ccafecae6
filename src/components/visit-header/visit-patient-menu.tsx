import { useState } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { t } from '@/i18n'
import { LinkPatientDialog } from './link-patient-dialog'
import { UnlinkPatientDialog } from './unlink-patient-dialog'

type VisitPatientMenuProps = {
  visitId: number
  /** Null when the patient was deleted. */
  patientName: string | null
  surface: string
  /** For a screen with a dialog of its own. */
  onChangePatient?: () => void
}

/** What can be done about the patient of a visit: items for any menu, and the dialogs to draw beside it. */
export function useVisitPatientMenuItems({
  visitId,
  patientName,
  surface,
  onChangePatient,
}: VisitPatientMenuProps) {
  const [dialog, setDialog] = useState<'change' | 'unlink' | null>(null)
  const shared = { visitId, surface, onClose: () => setDialog(null) }
  const items = (
    <>
      <DropdownMenu.Item onSelect={onChangePatient ?? (() => setDialog('change'))}>
        <Icons.ArrowLeftRight />
        {t('visitDetail.patientMenu.changePatient')}
      </DropdownMenu.Item>
      <DropdownMenu.Item onSelect={() => setDialog('unlink')}>
        <Icons.Unlink />
        {t('visitDetail.patientMenu.unlinkPatient')}
      </DropdownMenu.Item>
    </>
  )
  const dialogs = (
    <>
      {dialog === 'change' && <LinkPatientDialog {...shared} isChangingPatient={patientName !== null} />}
      {dialog === 'unlink' && <UnlinkPatientDialog {...shared} patientName={patientName} />}
    </>
  )
  return { items, dialogs }
}

/** A dialog that is open outlives its menu: somebody may be typing a new patient. */
export function VisitPatientMenu({
  isHidden = false,
  ...props
}: VisitPatientMenuProps & { isHidden?: boolean }) {
  const { items, dialogs } = useVisitPatientMenuItems(props)
  return (
    <>
      {!isHidden && (
        <DropdownMenu.Root modal={false}>
          <DropdownMenu.Trigger asChild>
            <IconButton
              size="xs"
              icon={<Icons.EllipsisVertical />}
              aria-label={t('visitDetail.patientMenu.openMenu')}
            />
          </DropdownMenu.Trigger>
          <DropdownMenu.Content align="end" density="compact">
            {items}
          </DropdownMenu.Content>
        </DropdownMenu.Root>
      )}
      {dialogs}
    </>
  )
}
