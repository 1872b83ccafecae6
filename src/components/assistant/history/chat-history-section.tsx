import { Link } from '@tanstack/react-router'
import { useId, useRef, type ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import { ChatList, type ChatListQuery } from './chat-list'
import { RAIL_LINK, RAIL_ROW } from './rail-looks'

interface ChatHistorySectionProps {
  icon: Icon
  label: string
  /** Given when the label itself leads to a new chat, so that unfolding needs a button of its own. */
  toggleLabel?: string
  isOpen: boolean
  onToggle: () => void
  query: ChatListQuery
  emptyText: string
  showMoreLabel: string
  /** The rows, as list items. */
  children: ReactNode[]
}

export function ChatHistorySection({
  icon: SectionIcon,
  label,
  toggleLabel,
  isOpen,
  onToggle,
  children,
  ...list
}: ChatHistorySectionProps) {
  const bodyId = useId()
  const toggle = useRef<HTMLButtonElement>(null)
  const name = (
    <>
      <SectionIcon aria-hidden />
      <span className="grow truncate">{label}</span>
    </>
  )
  const toggleProps = {
    ref: toggle,
    'aria-expanded': isOpen,
    'aria-controls': isOpen ? bodyId : undefined,
    onClick: onToggle,
  }
  return (
    <section aria-label={label}>
      <div className={cn(RAIL_ROW, 'font-medium')}>
        {toggleLabel ? (
          <>
            <Link
              to="/chat"
              search={{}}
              state={{ chatOpening: { entryPoint: CHAT_ENTRY_POINT.SIDEBAR_GENERAL_HEADER } }}
              activeOptions={{ exact: true }}
              className={RAIL_LINK}
            >
              {name}
            </Link>
            <IconButton
              size="xs"
              icon={<SectionChevron isOpen={isOpen} />}
              aria-label={toggleLabel}
              {...toggleProps}
            />
          </>
        ) : (
          <button type="button" className={cn(RAIL_LINK, 'pr-1')} {...toggleProps}>
            {name}
            <SectionChevron isOpen={isOpen} />
          </button>
        )}
      </div>
      {isOpen && (
        <ChatList id={bodyId} toggleRef={toggle} skeletonRows={2} {...list}>
          {list.query.isPending ? [] : children}
        </ChatList>
      )}
    </section>
  )
}

export const SectionChevron = ({ isOpen }: { isOpen: boolean }) => (
  <Icons.ChevronRight
    aria-hidden
    className={cn('transition-transform duration-150 motion-reduce:transition-none', isOpen && 'rotate-90')}
  />
)
