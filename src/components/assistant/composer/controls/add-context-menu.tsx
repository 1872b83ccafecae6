import { useRef } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { HiddenFileInput } from '@/components/kit/files/hidden-file-input'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { t } from '@/i18n'
import { PATIENT_FILE_ACCEPT } from '@/services/file-upload'
import type { ComposerMode } from './use-chat-mode-toggles'

export interface AddContextMenuProps {
  /** Without it no documents can be attached. */
  onAttach?: (files: File[]) => void
  isAttachDisabled?: boolean
  attachHint?: string
  /** Without it no patient can be added. */
  onAddPatient?: () => void
  modes: ComposerMode[]
  /** Called when the menu has closed after a choice that concerns the text. */
  onReturnToText: () => void
  className?: string
}

/** Everything that can go with a message, behind one "+". */
export function AddContextMenu({
  onAttach,
  isAttachDisabled,
  attachHint,
  onAddPatient,
  modes,
  onReturnToText,
  className,
}: AddContextMenuProps) {
  const fileInput = useRef<HTMLInputElement>(null)
  // A closing menu gives the focus back to its button, unless the choice leads into the text.
  const afterClosing = useRef<(() => void) | null>(null)

  return (
    <>
      <DropdownMenu.Root>
        <DropdownMenu.Trigger asChild>
          <IconButton
            size="sm"
            className={className}
            icon={<Icons.Plus />}
            aria-label={t('chat.addContext')}
          />
        </DropdownMenu.Trigger>
        <DropdownMenu.Content
          align="start"
          density="compact"
          onCloseAutoFocus={(event) => {
            const goOn = afterClosing.current
            afterClosing.current = null
            if (!goOn) return
            event.preventDefault()
            goOn()
          }}
        >
          {onAttach && (
            <DropdownMenu.Item disabled={isAttachDisabled} onSelect={() => fileInput.current?.click()}>
              <DropdownMenu.ItemLeading>
                <Icons.Paperclip className="size-4" />
              </DropdownMenu.ItemLeading>
              <DropdownMenu.ItemContent>
                <DropdownMenu.ItemTitle>{t('chat.files.attach')}</DropdownMenu.ItemTitle>
                {attachHint && <DropdownMenu.ItemDescription>{attachHint}</DropdownMenu.ItemDescription>}
              </DropdownMenu.ItemContent>
            </DropdownMenu.Item>
          )}
          {onAddPatient && (
            <DropdownMenu.Item
              onSelect={() => {
                afterClosing.current = onAddPatient
              }}
            >
              <DropdownMenu.ItemLeading>
                <Icons.Users className="size-4" />
              </DropdownMenu.ItemLeading>
              {t('chat.addPatient')}
            </DropdownMenu.Item>
          )}
          {(onAttach || onAddPatient) && modes.length > 0 && <DropdownMenu.Separator />}
          {modes.map((mode) => (
            <ModeMenuItem
              key={mode.key}
              mode={mode}
              onSelect={() => {
                mode.toggle()
                afterClosing.current = onReturnToText
              }}
            />
          ))}
        </DropdownMenu.Content>
      </DropdownMenu.Root>
      {onAttach && (
        <HiddenFileInput
          ref={fileInput}
          multiple
          accept={PATIENT_FILE_ACCEPT}
          onChange={({ currentTarget }) => {
            const files = [...(currentTarget.files ?? [])]
            // So that the same file can be chosen again.
            currentTarget.value = ''
            if (files.length > 0) onAttach(files)
          }}
        />
      )}
    </>
  )
}

const ModeMenuItem = ({ mode, onSelect }: { mode: ComposerMode; onSelect: () => void }) => (
  <DropdownMenu.Item role="menuitemcheckbox" aria-checked={mode.isOn} onSelect={onSelect}>
    <DropdownMenu.ItemLeading>
      <mode.icon className="size-4" />
    </DropdownMenu.ItemLeading>
    {mode.label}
    {mode.isOn && (
      <DropdownMenu.ItemTrailing>
        <Icons.Check className="size-4" />
      </DropdownMenu.ItemTrailing>
    )}
  </DropdownMenu.Item>
)
