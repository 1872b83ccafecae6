import { useEffect, useRef, useState, type ReactNode } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { usePatientChatLauncher } from '@/components/patients/use-patient-chat-launcher'
import { t } from '@/i18n'
import type { ActionsProps } from './patient-header-actions'

/** The actions of the header on narrow screens. The kinds of session take the place of the first items. */
export function PatientHeaderMenu({ patientId, onEdit, onDelete, newSessionItems }: ActionsProps) {
  const [isChoosingSession, setChoosingSession] = useState(false)
  const { startChat } = usePatientChatLauncher(patientId)
  return (
    <DropdownMenu.Root modal={false} onOpenChange={(isOpen) => !isOpen && setChoosingSession(false)}>
      <DropdownMenu.Trigger asChild>
        <IconButton
          size="sm"
          icon={<Icons.EllipsisVertical />}
          aria-label={t('visitDetail.patientMenu.openMenu')}
        />
      </DropdownMenu.Trigger>
      <DropdownMenu.Content align="end" density={isChoosingSession ? 'default' : 'compact'}>
        {isChoosingSession ? (
          <SecondLevel>{newSessionItems}</SecondLevel>
        ) : (
          <>
            {newSessionItems && (
              <DropdownMenu.Item
                onSelect={(event) => {
                  event.preventDefault()
                  setChoosingSession(true)
                }}
              >
                <Icons.Mic />
                {t('patients.startVisit')}
                <Icons.ChevronRight aria-hidden className="ml-auto" />
              </DropdownMenu.Item>
            )}
            <DropdownMenu.Item onSelect={startChat}>
              <Icons.MessageCircle />
              {t('patients.chats.newChat')}
            </DropdownMenu.Item>
            <DropdownMenu.Separator />
            <DropdownMenu.Item onSelect={onEdit}>
              <Icons.Pencil />
              {t('patients.edit.title')}
            </DropdownMenu.Item>
            {onDelete && (
              <DropdownMenu.Item variant="destructive" onSelect={onDelete}>
                <Icons.Trash2 />
                {t('patients.delete.title')}
              </DropdownMenu.Item>
            )}
          </>
        )}
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}

/** The item that led here is gone, and the focus with it. */
function SecondLevel({ children }: { children: ReactNode }) {
  const items = useRef<HTMLDivElement>(null)
  useEffect(() => items.current?.querySelector<HTMLElement>('[role=menuitem]')?.focus(), [])
  return <div ref={items}>{children}</div>
}
