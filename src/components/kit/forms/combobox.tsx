import { useId, useState, type ComponentProps, type UIEvent } from 'react'
import { cn } from 'tailwind-variants'
import { Command } from '../overlays/command'
import { Icons } from '../foundations/icons'
import { LockedBadge } from '../status/locked-badge'
import { Popover } from '../overlays/popover'
import { selectTriggerClassName } from './select'

const LOAD_MORE_DISTANCE_PX = 24

export type ComboboxOption = { value: string; label: string; isLocked?: boolean }

type ComboboxProps = {
  ref?: ComponentProps<'button'>['ref']
  options: ComboboxOption[]
  value?: string | null
  onChange: (value: string) => void
  placeholder?: string
  searchValue: string
  onSearchChange: (search: string) => void
  searchPlaceholder?: string
  emptyMessage?: string
  /** Offered in place of options while there are none, for example to create what was searched for. */
  emptyAction?: { label: string; onSelect: () => void }
  /** Why the list is not complete. Nothing may be created then: it may be there already. */
  failure?: { message: string; retryLabel: string; onRetry: () => void }
  hasMore?: boolean
  isLoadingMore?: boolean
  onLoadMore?: () => void
  loadingMoreMessage?: string
  lockedLabel?: string
  onLockedSelect?: (value: string) => void
  /** Where the list is rendered when the field stands inside a dialog or another layer. */
  portalContainer?: HTMLElement | null
  className?: string
} & Pick<
  ComponentProps<'button'>,
  | 'id'
  | 'name'
  | 'disabled'
  | 'onBlur'
  | 'aria-label'
  | 'aria-labelledby'
  | 'aria-describedby'
  | 'aria-invalid'
  | 'aria-required'
>

/** A searchable choice out of a long list that the caller searches and loads page by page. */
export function Combobox({
  options,
  value,
  onChange,
  placeholder = 'Select option...',
  searchValue,
  onSearchChange,
  searchPlaceholder = 'Search...',
  emptyMessage = 'No results found.',
  emptyAction,
  failure,
  hasMore = false,
  isLoadingMore = false,
  onLoadMore,
  loadingMoreMessage = 'Loading more...',
  lockedLabel,
  onLockedSelect,
  portalContainer,
  className,
  ...triggerProps
}: ComboboxProps) {
  const [isOpen, setIsOpen] = useState(false)
  const listId = useId()
  const chosen = options.find((option) => option.value === value)
  // Another search may leave the chosen option out.
  const [lastChosen, setLastChosen] = useState(chosen)
  if (chosen && chosen.label !== lastChosen?.label) setLastChosen(chosen)
  const label = chosen?.label ?? (lastChosen?.value === value ? lastChosen?.label : undefined)

  const choose = (option: ComboboxOption) => {
    setIsOpen(false)
    if (option.isLocked) onLockedSelect?.(option.value)
    else onChange(option.value)
  }

  const loadMoreNearEnd = ({ currentTarget: list }: UIEvent<HTMLElement>) => {
    const distance = list.scrollHeight - list.scrollTop - list.clientHeight
    if (distance < LOAD_MORE_DISTANCE_PX && hasMore && !isLoadingMore) onLoadMore?.()
  }

  return (
    <Popover.Root open={isOpen} onOpenChange={setIsOpen}>
      <Popover.Trigger
        data-slot="combobox"
        type="button"
        role="combobox"
        aria-controls={listId}
        aria-expanded={isOpen}
        className={selectTriggerClassName(cn('h-10 w-full justify-start', className))}
        {...triggerProps}
      >
        <Icons.Search className="shrink-0 text-base-foreground-placeholder" />
        <span className={cn('truncate', !label && 'text-base-foreground-placeholder')}>
          {label ?? placeholder}
        </span>
      </Popover.Trigger>
      <Popover.Content
        align="start"
        container={portalContainer}
        aria-label={searchPlaceholder}
        className="w-(--radix-popover-trigger-width) p-0"
      >
        <Command.Root id={listId} label={searchPlaceholder} shouldFilter={false}>
          <Command.Input value={searchValue} onValueChange={onSearchChange} placeholder={searchPlaceholder} />
          {(options.length === 0 || failure) && (
            <p role="status" className="px-3 pt-4 pb-2 text-center text-sm text-base-foreground-placeholder">
              {failure?.message ?? emptyMessage}
            </p>
          )}
          <Command.List label={searchPlaceholder} className="max-h-64" onScroll={loadMoreNearEnd}>
            {failure && (
              <Command.Item value={failure.retryLabel} onSelect={failure.onRetry}>
                <Icons.RotateCcw aria-hidden />
                {failure.retryLabel}
              </Command.Item>
            )}
            {options.length === 0 && !failure && emptyAction && (
              <Command.Item
                value={emptyAction.label}
                onSelect={() => {
                  setIsOpen(false)
                  emptyAction.onSelect()
                }}
              >
                <Icons.Plus aria-hidden />
                {emptyAction.label}
              </Command.Item>
            )}
            {options.map((option) => (
              <Command.Item
                key={option.value}
                value={option.value}
                aria-checked={option === chosen}
                onSelect={() => choose(option)}
                className={cn(
                  'border border-transparent',
                  option === chosen &&
                    'border-brand-border bg-brand-background-subtle data-[selected=true]:highlight-chosen',
                )}
              >
                <span className={cn('truncate', option.isLocked && 'text-base-foreground-placeholder')}>
                  {option.label}
                </span>
                {option.isLocked && lockedLabel && <LockedBadge>{lockedLabel}</LockedBadge>}
                <Icons.Check className={cn('ml-auto', option !== chosen && 'invisible')} />
              </Command.Item>
            ))}
            {isLoadingMore && (
              <p className="px-3 py-2 text-center text-xs text-base-foreground-placeholder">
                {loadingMoreMessage}
              </p>
            )}
          </Command.List>
        </Command.Root>
      </Popover.Content>
    </Popover.Root>
  )
}
