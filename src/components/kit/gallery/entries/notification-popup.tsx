/*
 * Shows a notification popup in two forms: a live one that can be swiped, closed or left to time
 * out, and a still one with a panel of alternatives. The live one goes through SwipedNotice, where
 * a single flag decides whether the popup or the button that brings it back is rendered. The still
 * one has no state and no handlers.
 */
import { AnimatePresence } from 'motion/react'
import { useCallback, useState } from 'react'
import { AppLogo } from '../../foundations/app-logo'
import { Button } from '../../actions/button'
import { Icons } from '../../foundations/icons'
import { NOTIFICATION_AUTO_DISMISS_MS, NotificationPopup } from '../../overlays/notification-popup'
import type { GalleryEntry } from '../entries'

/**
 * SwipedNotice is passed as a component because it needs hooks; being a function declaration, it
 * can be used above the place where it is written. In the second example aria-expanded is fixed to
 * true to match the panel, which is rendered unconditionally.
 */
export const entry: GalleryEntry = {
  name: 'NotificationPopup',
  group: 'Overlays',
  examples: {
    'Swipe it to the right': SwipedNotice,
    'With alternatives': () => (
      <div className="max-w-md">
        <NotificationPopup.Root stacked variant="info">
          <NotificationPopup.Row>
            <NotificationPopup.Icon>
              <Icons.Video />
            </NotificationPopup.Icon>
            <NotificationPopup.Content>
              <NotificationPopup.Title>You are in a call</NotificationPopup.Title>
              <NotificationPopup.Subtitle>Which session is it?</NotificationPopup.Subtitle>
            </NotificationPopup.Content>
            <NotificationPopup.Actions>
              <NotificationPopup.Action label="Start" subLabel="10:00" />
              <NotificationPopup.SplitToggle aria-label="Other sessions" aria-expanded>
                <Icons.ChevronUp />
              </NotificationPopup.SplitToggle>
            </NotificationPopup.Actions>
          </NotificationPopup.Row>
          <NotificationPopup.Panel>
            <NotificationPopup.PanelItem meta="10:00" label="Follow-up with Maya Lindqvist" />
            <NotificationPopup.PanelItem meta="10:30" label="Intake" />
          </NotificationPopup.Panel>
        </NotificationPopup.Root>
      </div>
    ),
  },
}

/**
 * AnimatePresence stays mounted and only its child is conditional. That order matters: it can hold
 * a removed child on screen until its exit animation ends, which it could not do if it were
 * removed along with the popup. The button below depends on the flag alone, so it may appear while
 * the popup is still leaving.
 */
function SwipedNotice() {
  const [isShown, setShown] = useState(true)
  // The swipe or timeout callback, the action and the close button share this one function.
  // useCallback keeps its identity across renders, so an effect that depends on it would not
  // restart just because this component rendered again.
  const dismiss = useCallback(() => setShown(false), [])
  return (
    <div className="grid max-w-md gap-3">
      <AnimatePresence>
        {isShown && (
          <NotificationPopup.Root
            autoDismissMs={NOTIFICATION_AUTO_DISMISS_MS}
            onDismiss={dismiss}
            swipeToDismiss
          >
            <NotificationPopup.Icon>
              <AppLogo />
            </NotificationPopup.Icon>
            <NotificationPopup.Content>
              <NotificationPopup.Title>Maya Lindqvist, follow-up</NotificationPopup.Title>
              <NotificationPopup.Subtitle>Starts in 5 minutes</NotificationPopup.Subtitle>
            </NotificationPopup.Content>
            <NotificationPopup.Actions>
              <NotificationPopup.Action label="Start session" onClick={dismiss} />
              <NotificationPopup.Dismiss aria-label="Close" onClick={dismiss}>
                <Icons.X />
              </NotificationPopup.Dismiss>
            </NotificationPopup.Actions>
            <NotificationPopup.ProgressBar />
          </NotificationPopup.Root>
        )}
      </AnimatePresence>
      {!isShown && (
        <Button variant="secondary" size="sm" className="justify-self-start" onClick={() => setShown(true)}>
          Show again
        </Button>
      )}
    </div>
  )
}
