import { useEffect, useRef, type RefObject } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

interface ShowMoreChatsButtonProps {
  canShowMore: boolean
  isLoadingMore: boolean
  /** Says what there is more of. */
  label: string
  onShowMore: () => void
  /** Takes the focus once there is nothing more to show. */
  returnFocusRef: RefObject<HTMLElement | null>
}

export function ShowMoreChatsButton({
  canShowMore,
  isLoadingMore,
  label,
  onShowMore,
  returnFocusRef,
}: ShowMoreChatsButtonProps) {
  const hadFocus = useRef(false)
  useEffect(() => {
    if (canShowMore || !hadFocus.current) return
    hadFocus.current = false
    if (document.activeElement === document.body) returnFocusRef.current?.focus()
  }, [canShowMore, returnFocusRef])
  if (!canShowMore) return null
  return (
    // Not disabled while it loads: it would drop the focus.
    <Button
      variant="tertiary"
      size="flush"
      className="justify-self-start px-2.5 text-xs"
      aria-label={label}
      aria-busy={isLoadingMore}
      PrefixIcon={isLoadingMore ? <Icons.LoaderCircle className="animate-spin" /> : undefined}
      onClick={() => !isLoadingMore && onShowMore()}
      onFocus={() => (hadFocus.current = true)}
      onBlur={() => (hadFocus.current = false)}
    >
      {t('sidebar.showMore')}
    </Button>
  )
}
