import type { ReactElement, ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Table } from '@/components/kit/data/table'
import { formatDateTimeInZone, getLocalTimeZone } from '@/i18n/dates'

type FileRowProps = {
  /** The badge of the file's type, or what stands in its place. */
  mark: ReactNode
  name: ReactNode
  /** Under the name: where the file comes from, or what happens to it. */
  note: ReactNode
  addedAt: string
  addedBy?: string
  actions: ReactNode
}

/** The look that all rows of the files table share. */
export const FileRow = ({ mark, name, note, addedAt, addedBy, actions }: FileRowProps) => (
  <Table.Row className="group/row">
    <Table.Cell className="w-full max-w-0">
      <div className="flex items-center gap-3">
        {mark}
        <div className="min-w-0">
          {name}
          {note}
        </div>
      </div>
    </Table.Cell>
    <Table.Cell className="hidden text-base-foreground-muted @xl/page:table-cell">
      <p>{formatDateTimeInZone(addedAt, getLocalTimeZone())}</p>
      {addedBy && <p className="text-xs">{addedBy}</p>}
    </Table.Cell>
    <Table.Cell>
      <div className="flex justify-end">{actions}</div>
    </Table.Cell>
  </Table.Row>
)

type FileActionProps = { label: string; icon: ReactElement; onClick: () => void }

export const FileAction = ({ label, icon, onClick }: FileActionProps) => (
  <IconButton size="sm" variant="tertiary" icon={icon} aria-label={label} title={label} onClick={onClick} />
)

/** Leads to the chat that a file comes from. */
export const ChatOfFile = ({ children, onOpen }: { children: string; onOpen: () => void }) => (
  <Button
    variant="tertiary"
    size="inline"
    title={children}
    className="block max-w-full min-w-0 truncate text-left text-xs font-normal max-md:text-left"
    onClick={onOpen}
  >
    {children}
  </Button>
)
