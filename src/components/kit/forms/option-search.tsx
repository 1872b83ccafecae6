/*
 * Shows a search box above a list of options that the caller has already searched. Typing only
 * reports the new text, and the caller answers with new options, a failure or an empty list. A
 * failure puts a retry entry first and keeps the options found so far, while the entry for an
 * empty list appears only without a failure. Scrolling close to the end asks for more.
 */
import type { UIEvent } from 'react'
import { cn } from 'tailwind-variants'
import { Command } from '../overlays/command'
import { Icons } from '../foundations/icons'
import { LockedBadge } from '../status/locked-badge'

/**
 * With 600 px of content in a 256 px list, scrolling to 321 leaves 23 px and asks for more; at 320
 * exactly 24 px are left and nothing happens yet.
 */
const LOAD_MORE_DISTANCE_PX = 24

export type ComboboxOption = { value: string; label: string; isLocked?: boolean }

export type OptionSearchProps = {
  /**
   * Each value serves as React key and as the entry's value in the list, so values must be unique.
   */
  options: ComboboxOption[]
  searchValue: string
  onSearchChange: (search: string) => void
  searchPlaceholder?: string
  /**
   * Shown while there are no options; the message of a failure takes precedence.
   */
  emptyMessage?: string
  /** Offered in place of options while there are none, for example to create what was searched for. */
  emptyAction?: { label: string; onSelect: () => void }
  /** Why the list is not complete. Nothing may be created then: it may be there already. */
  failure?: { message: string; retryLabel: string; onRetry: () => void }
  hasMore?: boolean
  isLoadingMore?: boolean
  onLoadMore?: () => void
  loadingMoreMessage?: string
  /**
   * The badge needs this text: without it a locked option is only drawn paler.
   */
  lockedLabel?: string
}

type OpenSearchProps = OptionSearchProps & {
  id: string
  /**
   * Compared by identity, so it must be the very object from options. A copy with the same value
   * gets no tick.
   */
  chosen: ComboboxOption | undefined
  /**
   * Also called for locked options, which nothing here disables, so the caller has to decide what
   * choosing one does.
   */
  onChoose: (option: ComboboxOption) => void
  onClose: () => void
}

/** What an open combobox shows: the search box, and the options that were found with it. */
export function OptionSearch({
  id,
  options,
  chosen,
  onChoose,
  onClose,
  searchValue,
  onSearchChange,
  searchPlaceholder,
  emptyMessage = 'No results found.',
  emptyAction,
  failure,
  hasMore = false,
  isLoadingMore = false,
  onLoadMore,
  loadingMoreMessage = 'Loading more...',
  lockedLabel,
}: OpenSearchProps) {
  const loadMoreNearEnd = ({ currentTarget: list }: UIEvent<HTMLElement>) => {
    const distance = list.scrollHeight - list.scrollTop - list.clientHeight
    // Scrolling fires many events near the end. The loading flag keeps them from asking again,
    // provided the caller sets it as soon as loading begins.
    if (distance < LOAD_MORE_DISTANCE_PX && hasMore && !isLoadingMore) onLoadMore?.()
  }

  // The list's own filter is off because the options already answer the search; it would compare
  // the text with their values, not their labels.
  return (
    <Command.Root id={id} label={searchPlaceholder} shouldFilter={false}>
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
              // Closing comes first, so that whatever the action opens is not followed by a call
              // to close.
              onClose()
              emptyAction.onSelect()
            }}
          >
            <Icons.Plus aria-hidden />
            {emptyAction.label}
          </Command.Item>
        )}
        {options.map((option) => (
          <OptionItem
            key={option.value}
            option={option}
            isChosen={option === chosen}
            lockedLabel={lockedLabel}
            onSelect={() => onChoose(option)}
          />
        ))}
        {isLoadingMore && (
          <p className="px-3 py-2 text-center text-xs text-base-foreground-placeholder">
            {loadingMoreMessage}
          </p>
        )}
      </Command.List>
    </Command.Root>
  )
}

type OptionItemProps = {
  option: ComboboxOption
  isChosen: boolean
  lockedLabel: string | undefined
  onSelect: () => void
}

/**
 * The tick of other options is invisible rather than absent, and their border transparent, so
 * labels keep their width and place when the choice changes. Being chosen is separate from being
 * highlighted in the list, hence aria-checked.
 */
const OptionItem = ({ option, isChosen, lockedLabel, onSelect }: OptionItemProps) => (
  <Command.Item
    value={option.value}
    aria-checked={isChosen}
    onSelect={onSelect}
    className={cn(
      'border border-transparent',
      isChosen && 'border-brand-border bg-brand-background-subtle data-[selected=true]:highlight-chosen',
    )}
  >
    {/* Whole: people of the same name differ at its end, by their day of birth. */}
    <span className={cn('min-w-0 wrap-anywhere', option.isLocked && 'text-base-foreground-placeholder')}>
      {option.label}
    </span>
    {option.isLocked && lockedLabel && <LockedBadge>{lockedLabel}</LockedBadge>}
    <Icons.Check className={cn('ml-auto', !isChosen && 'invisible')} />
  </Command.Item>
)
