import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { AppLogo } from '@/components/kit/foundations/app-logo'
import { Icons } from '@/components/kit/foundations/icons'
import { NotificationPopup } from '@/components/kit/overlays/notification-popup'
import { t } from '@/i18n'
import type { Card } from './card-content'
import { useCardContent } from './use-card-content'

interface ActionPopupProps {
  card: Card
  /** The card stays until a promise that this gives has settled. */
  onAct: () => unknown
  /** The other answer, for a question. */
  secondAction?: { label: string; onChoose: () => void }
  onDismiss: () => void
}

/** A card that asks for one thing, or for one of two. It goes once that is chosen. */
export function ActionPopup({ card, onAct, secondAction, onDismiss }: ActionPopupProps) {
  const { title, text, action, lingerMs } = useCardContent(card)
  const [isChosen, setChosen] = useState(false)
  async function choose(onChoose: () => unknown) {
    setChosen(true)
    // Whoever stays on their page to finish a text may come back to the card.
    if ((await onChoose()) === false) setChosen(false)
    else onDismiss()
  }
  return (
    <NotificationPopup.Root
      role="alert"
      className={secondAction ? 'flex-wrap' : '@max-sm:flex-wrap'}
      autoDismissMs={lingerMs ?? undefined}
      onDismiss={onDismiss}
      swipeToDismiss
    >
      <NotificationPopup.Icon>
        <AppLogo />
      </NotificationPopup.Icon>
      <NotificationPopup.Content>
        <NotificationPopup.Title className="whitespace-normal">{title}</NotificationPopup.Title>
        <NotificationPopup.Subtitle className="ph-no-capture line-clamp-3 whitespace-normal">
          {text}
        </NotificationPopup.Subtitle>
      </NotificationPopup.Content>
      <NotificationPopup.Actions
        className={secondAction ? 'order-last w-full' : '@max-sm:order-last @max-sm:w-full'}
      >
        {secondAction && (
          <Button
            variant="secondary"
            size="sm"
            className="h-9 flex-1"
            disabled={isChosen}
            onClick={() => void choose(secondAction.onChoose)}
          >
            {secondAction.label}
          </Button>
        )}
        {action && (
          <NotificationPopup.Action
            className="flex-1"
            label={
              <span className="flex items-center gap-1.5 [&_svg]:size-4">
                {isChosen ? <Icons.LoaderCircle className="animate-spin" /> : <action.icon />}
                {action.label}
              </span>
            }
            disabled={isChosen}
            onClick={() => void choose(onAct)}
          />
        )}
      </NotificationPopup.Actions>
      <NotificationPopup.Dismiss aria-label={t('common.close')} onClick={onDismiss}>
        <Icons.X />
      </NotificationPopup.Dismiss>
      <NotificationPopup.ProgressBar />
    </NotificationPopup.Root>
  )
}
