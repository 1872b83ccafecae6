import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { NoteHistoryDialog } from '@/components/notes'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { useDeleteNote, useTranslateNote } from '@/services/notes'
import type { Note } from '@/services/visits'
import { LANGUAGE_CODES } from '@desktop/languages'
import { DeleteNoteDialog } from './delete-note-dialog'
import type { NoteExport, useNoteExports } from './use-note-exports'

type NoteDialog = 'history' | 'delete'

type ReadToolbarProps = {
  note: Note
  visitId: number
  isInTranslation: boolean
  takesFocus: boolean
  exports: ReturnType<typeof useNoteExports>
  onEdit: () => void
  onDeleted: () => void
}

/** What can be done with a note that is read. */
export function ReadToolbar({
  note,
  visitId,
  isInTranslation,
  takesFocus,
  exports,
  onEdit,
  onDeleted,
}: ReadToolbarProps) {
  const { copyNote, fileExports } = exports
  const address = { noteId: note.id, visitId }
  const [dialog, setDialog] = useState<NoteDialog | null>(null)
  const deletion = useDeleteNote({
    onSuccess: () => {
      setDialog(null)
      onDeleted()
    },
    onError: () => toast.error(t('common.requestError')),
  })
  const closeDialog = (isOpen: boolean) => !isOpen && setDialog(null)

  return (
    <div className="flex items-center gap-1">
      {isInTranslation && (
        <span
          role="status"
          className="flex items-center gap-1.5 px-2 text-sm text-base-foreground-placeholder"
        >
          <Icons.LoaderCircle className="size-4 animate-spin" />
          {t('noteActionsBar.translating')}
        </span>
      )}
      <EditButton takesFocus={takesFocus} disabled={isInTranslation} onClick={onEdit} />
      <Tooltip.Root>
        <Tooltip.Trigger asChild>
          <IconButton
            size="sm"
            icon={<copyNote.Icon />}
            aria-label={copyNote.label}
            onClick={() => void copyNote.run()}
          />
        </Tooltip.Trigger>
        <Tooltip.Content>{copyNote.label}</Tooltip.Content>
      </Tooltip.Root>
      <MoreMenu
        note={note}
        visitId={visitId}
        isInTranslation={isInTranslation}
        fileExports={fileExports}
        onOpenDialog={setDialog}
      />
      <NoteHistoryDialog {...address} open={dialog === 'history'} onOpenChange={closeDialog} />
      <DeleteNoteDialog
        open={dialog === 'delete'}
        label={note.templateName ?? t('noteTemplates.enhanced')}
        isPending={deletion.isPending}
        onOpenChange={closeDialog}
        onConfirm={() => deletion.mutate(address)}
      />
    </div>
  )
}

type EditButtonProps = { takesFocus: boolean; disabled: boolean; onClick: () => void }

function EditButton({ takesFocus, ...props }: EditButtonProps) {
  const ref = useRef<HTMLButtonElement>(null)
  useEffect(() => {
    // Whoever has changed the end of a long note goes on reading there.
    if (takesFocus) ref.current?.focus({ preventScroll: true })
  }, [takesFocus])
  const button = (
    <Button
      ref={ref}
      size="sm"
      variant="tertiary"
      PrefixIcon={env.NOTE_ANNOTATIONS_ENABLED ? <Icons.WandSparkles /> : <Icons.Pencil />}
      {...props}
    >
      {t('noteActionsBar.edit')}
    </Button>
  )
  if (!env.NOTE_ANNOTATIONS_ENABLED) return button
  return (
    <Tooltip.Root>
      <Tooltip.Trigger asChild>{button}</Tooltip.Trigger>
      <Tooltip.Content>{t('noteActionsBar.editTooltip')}</Tooltip.Content>
    </Tooltip.Root>
  )
}

type MoreMenuProps = Pick<ReadToolbarProps, 'note' | 'visitId' | 'isInTranslation'> & {
  fileExports: readonly NoteExport[]
  onOpenDialog: (dialog: NoteDialog) => void
}

function MoreMenu({ note, visitId, isInTranslation, fileExports, onOpenDialog }: MoreMenuProps) {
  const { mutate: translate } = useTranslateNote({
    onError: () => toast.error(t('noteActionsBar.translateError')),
  })

  return (
    <DropdownMenu.Root modal={false}>
      <DropdownMenu.Trigger asChild>
        <IconButton size="sm" icon={<Icons.MoreHorizontal />} aria-label={t('noteActionsBar.more')} />
      </DropdownMenu.Trigger>
      <DropdownMenu.Content align="end" density="compact">
        {LANGUAGE_CODES.filter((code) => code !== note.outputLanguage).map((outputLanguage) => (
          <DropdownMenu.Item
            key={outputLanguage}
            disabled={isInTranslation}
            onSelect={() => translate({ noteId: note.id, visitId, outputLanguage })}
          >
            <Icons.Languages />
            {t('noteActionsBar.translateTo', { language: t(`noteLanguage.${outputLanguage}`) })}
          </DropdownMenu.Item>
        ))}
        {fileExports.map(({ label, Icon, isRunning, run }) => (
          <DropdownMenu.Item key={label} disabled={isRunning} onSelect={() => void run()}>
            <Icon />
            {label}
          </DropdownMenu.Item>
        ))}
        {env.NOTE_ANNOTATIONS_ENABLED && (
          <DropdownMenu.Item onSelect={() => onOpenDialog('history')}>
            <Icons.History />
            {t('noteAnnotations.history')}
          </DropdownMenu.Item>
        )}
        <DropdownMenu.Separator />
        <DropdownMenu.Item variant="destructive" onSelect={() => onOpenDialog('delete')}>
          <Icons.Trash />
          {t('postVisitNotes.actions.delete')}
        </DropdownMenu.Item>
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}
