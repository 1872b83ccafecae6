import { useRef, useState, type ComponentProps } from 'react'
import { Button } from '@/components/kit/actions/button'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { Icons } from '@/components/kit/foundations/icons'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { UploadAudioDialog } from '@/components/upload-audio/upload-audio-dialog'
import { t } from '@/i18n'
import { useInstantSession, useSessionStartPending } from '@/services/live-session'
import { useCanRecordSessions } from '@/services/teams'
import { PARTICIPANT_MODE, type ParticipantMode, type VisitType } from '@/services/visits'

type StartNewSessionMenuProps = Pick<ComponentProps<typeof Button>, 'size' | 'variant'> & {
  /** The session is this patient's. */
  patientId?: number
  /** With it, the menu also offers a session for later. */
  onSchedule?: () => void
}

/** The way from any page into a session: one press, then the kind of visit. */
export function StartNewSessionMenu({ patientId, size, variant, onSchedule }: StartNewSessionMenuProps) {
  // The form for a later session takes the focus itself.
  const isScheduling = useRef(false)
  const isStartPending = useSessionStartPending()
  const { items, dialogs, isStarting } = useNewSessionItems({
    patientId,
    onSchedule:
      onSchedule &&
      (() => {
        isScheduling.current = true
        onSchedule()
      }),
  })
  if (!items) return null
  return (
    <>
      <DropdownMenu.Root>
        <DropdownMenu.Trigger asChild>
          <Button
            size={size}
            variant={variant}
            PrefixIcon={<Icons.Mic />}
            isLoading={isStarting}
            disabled={isStartPending}
          >
            {t('home.header.startNewSession')}
          </Button>
        </DropdownMenu.Trigger>
        <DropdownMenu.Content
          align="end"
          onCloseAutoFocus={(event) => {
            if (isScheduling.current) event.preventDefault()
            isScheduling.current = false
          }}
        >
          {items}
        </DropdownMenu.Content>
      </DropdownMenu.Root>
      {dialogs}
    </>
  )
}

/** The ways into a session: items for any menu, none for whoever may not record, and the dialogs to draw beside it. */
export function useNewSessionItems({
  patientId,
  onSchedule,
}: Pick<StartNewSessionMenuProps, 'patientId' | 'onSchedule'>) {
  const { onStartInstantSessionRequest, isStarting, activeSessionConfirm } = useInstantSession(patientId)
  const [uploadMode, setUploadMode] = useState<ParticipantMode | null>(null)
  const canRecord = useCanRecordSessions()
  const items = canRecord && (
    <>
      <DropdownMenu.Label casing="sentence">{t('home.header.startNewSession')}</DropdownMenu.Label>
      <NewSessionMenuItems
        onSelectType={(visitType, mode) => void onStartInstantSessionRequest(visitType, mode)}
        onUploadAudio={setUploadMode}
        onSchedule={onSchedule}
      />
    </>
  )
  const dialogs = (
    <>
      <ActiveSessionConfirmDialog {...activeSessionConfirm} />
      <UploadAudioDialog
        open={uploadMode !== null}
        onOpenChange={(isOpen) => !isOpen && setUploadMode(null)}
        participantMode={uploadMode ?? undefined}
        patientId={patientId}
      />
    </>
  )
  return { items, dialogs, isStarting }
}

const TYPES = Object.values({
  in_person: { visitType: 'in_person', icon: <Icons.User />, label: 'inPerson' },
  telehealth: { visitType: 'telehealth', icon: <Icons.Video />, label: 'telehealth' },
  dictation: { visitType: 'dictation', icon: <Icons.AudioLines />, label: 'dictation' },
} as const satisfies Record<VisitType, object>)

type NewSessionMenuItemsProps = VisitTypeMenuItemsProps & { onSchedule?: () => void }

const NewSessionMenuItems = ({ onSchedule, ...types }: NewSessionMenuItemsProps) => (
  <>
    <VisitTypeMenuItems {...types} />
    {onSchedule && (
      <>
        <DropdownMenu.Separator />
        <DropdownMenu.Item onSelect={onSchedule}>
          <DropdownMenu.ItemLeading>
            <Icons.Calendar />
          </DropdownMenu.ItemLeading>
          {t('home.header.scheduleSession')}
        </DropdownMenu.Item>
      </>
    )}
  </>
)

type VisitTypeMenuItemsProps = {
  onSelectType: (visitType: VisitType, mode: ParticipantMode) => void
  onUploadAudio: (mode: ParticipantMode) => void
}

function VisitTypeMenuItems({ onSelectType, onUploadAudio }: VisitTypeMenuItemsProps) {
  const [isGroup, setGroup] = useState(false)
  const mode = isGroup ? PARTICIPANT_MODE.Group : PARTICIPANT_MODE.Individual
  return (
    <>
      {TYPES.map(({ visitType, icon, label }) => (
        <DropdownMenu.Item key={visitType} onSelect={() => onSelectType(visitType, mode)}>
          <DropdownMenu.ItemLeading>{icon}</DropdownMenu.ItemLeading>
          {t(`newVisit.visitTypes.${label}.label`)}
        </DropdownMenu.Item>
      ))}
      <DropdownMenu.Item onSelect={() => onUploadAudio(mode)}>
        <DropdownMenu.ItemLeading>
          <Icons.Upload />
        </DropdownMenu.ItemLeading>
        {t('newVisit.uploadAudio')}
      </DropdownMenu.Item>
      <DropdownMenu.Separator />
      <DropdownMenu.SwitchItem
        checked={isGroup}
        onCheckedChange={setGroup}
        // The kind of session is still to be chosen.
        onSelect={(event) => event.preventDefault()}
      >
        <DropdownMenu.ItemContent>
          <DropdownMenu.ItemTitle>{t('newVisit.participantMode.groupToggle')}</DropdownMenu.ItemTitle>
          <DropdownMenu.ItemDescription>
            {t('newVisit.participantMode.groupToggleHint')}
          </DropdownMenu.ItemDescription>
        </DropdownMenu.ItemContent>
      </DropdownMenu.SwitchItem>
    </>
  )
}
