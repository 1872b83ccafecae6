import { useEffect } from 'react'
import { create } from 'zustand'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import {
  announceCard,
  reportCardDismissal,
  runCardAction,
  trackMeetingDetected,
} from '@/services/notifications'
import type { ToastPayload } from '@desktop/bridge-records'

type MeetingCard = Extract<ToastPayload, { kind: 'meeting-detected' }>

/** A card that comes again is a new one: its text and its time begin afresh. */
type ShownCard = ToastPayload & { arrival: number }

/** The cards on the screen, the newest last, at most one with each id. */
const useShownCards = create<{ cards: readonly ShownCard[]; arrivals: number }>(() => ({
  cards: [],
  arrivals: 0,
}))

const removeCard = (id: string) =>
  useShownCards.setState(({ cards }) => ({ cards: cards.filter((card) => card.id !== id) }))

function showCard(card: ToastPayload) {
  const { cards } = useShownCards.getState()
  announceCard(card, { isNew: cards.every(({ id }) => id !== card.id) })
  removeCard(card.id)
  useShownCards.setState((shown) => ({
    cards: [...shown.cards, { ...card, arrival: shown.arrivals }],
    arrivals: shown.arrivals + 1,
  }))
}

/** A card that slides out already can still be clicked. */
function takeCard(card: ToastPayload) {
  const isShown = useShownCards.getState().cards.some((shown) => shown === card)
  if (isShown) removeCard(card.id)
  return isShown
}

export function actOnCard(card: ToastPayload) {
  if (takeCard(card)) runCardAction(card)
}

/** In place of a new session for the meeting. */
export function startScheduledVisit(card: MeetingCard, visitId: number) {
  if (!takeCard(card)) return
  trackMeetingDetected(card.meetingApp, 'started_recording', visitId)
  desktopBridge()?.reminderStart(visitId)
}

export function dismissCard(card: ToastPayload, reason: 'timeout' | 'user') {
  if (takeCard(card)) reportCardDismissal(card, reason)
}

/** What the shell sends, as long as the component stands. */
export function useCardsOfShell() {
  useEffect(() => {
    const shell = desktopBridge()
    const unsubscribe = [
      shell?.onToastPush(showCard),
      shell?.onToastRemove(removeCard),
      // Cards name patients and sessions: the next user must not see them.
      shell?.onAuthStateChange((isSignedIn) => !isSignedIn && useShownCards.setState({ cards: [] })),
    ]
    return () => unsubscribe.forEach((end) => end?.())
  }, [])
  return useShownCards((shown) => shown.cards)
}
