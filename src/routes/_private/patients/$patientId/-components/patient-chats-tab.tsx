import { PageErrorState } from '@/components/frame/page-error-state'
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Table } from '@/components/kit/data/table'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { PagedList } from '@/components/lists/paged-list'
import { usePagedList } from '@/components/lists/use-paged-list'
import { usePatientChatLauncher } from '@/components/patients/use-patient-chat-launcher'
import { useToday } from '@/hooks/use-now'
import { t } from '@/i18n'
import { formatRelativeTimestamp } from '@/i18n/dates'
import { useChatList, type Chat } from '@/services/assistant'

type PatientChatsTabProps = {
  patientId: number
  page: number
  onPageChange: (page: number, options?: { replace: boolean }) => void
}

export function PatientChatsTab({ patientId, page, onPageChange }: PatientChatsTabProps) {
  const { startChat, openChat } = usePatientChatLauncher(patientId)
  const list = usePagedList({
    query: useChatList({ filter: { patientId }, page }),
    page,
    onOutOfRange: () => onPageChange(1, { replace: true }),
  })
  return (
    <>
      <Button PrefixIcon={<Icons.Plus />} className="self-end" onClick={startChat}>
        {t('patients.chats.newChat')}
      </Button>
      <PagedList
        list={list}
        onPageChange={(next) => onPageChange(next)}
        skeleton={<ListSkeleton label={t('patients.chats.loading')} />}
        error={<PageErrorState message={t('patients.chats.error')} {...list.retry} />}
        empty={<EmptyState icon={Icons.MessageCircle} title={t('patients.chats.empty')} />}
      >
        <ChatsTable chats={list.items} onOpen={openChat} />
      </PagedList>
    </>
  )
}

function ChatsTable({ chats, onOpen }: { chats: Chat[]; onOpen: (chatId: number) => void }) {
  const today = useToday()
  return (
    <Table.Root className="table-fixed">
      <Table.Header variant="list">
        <Table.Row>
          <Table.Head>{t('patients.chats.columns.title')}</Table.Head>
          <Table.Head className="hidden w-48 @xl/page:table-cell">
            {t('patients.chats.columns.lastMessage')}
          </Table.Head>
          <Table.Head className="w-16">
            <span className="sr-only">{t('patients.columns.actions')}</span>
          </Table.Head>
        </Table.Row>
      </Table.Header>
      <Table.Body>
        {chats.map(({ id, title: given, lastMessageAt }) => {
          const title = given || t('chat.untitled')
          const lastMessage = formatRelativeTimestamp(lastMessageAt, today) || '—'
          return (
            <Table.Row key={id} isInteractive className="h-16" onClick={() => onOpen(id)}>
              <Table.Cell>
                <p className="truncate font-semibold">{title}</p>
                <p className="text-xs text-base-foreground-muted @xl/page:hidden">{lastMessage}</p>
              </Table.Cell>
              <Table.Cell className="hidden text-base-foreground-muted @xl/page:table-cell">
                {lastMessage}
              </Table.Cell>
              <Table.Cell className="text-right">
                {/* A press on the button reaches the row, which opens the chat. */}
                <IconButton
                  size="sm"
                  icon={<Icons.ArrowRight />}
                  aria-label={t('patients.chats.open', { title })}
                />
              </Table.Cell>
            </Table.Row>
          )
        })}
      </Table.Body>
    </Table.Root>
  )
}
