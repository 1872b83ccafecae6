import { useEffect } from 'react'
import { create } from 'zustand'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { announceCard, openAppForCard, reportCardDismissal, runCardAction } from '@/services/notifications'
import type { ToastPayload } from '@desktop/bridge-records'
import { toCardModel, type WidgetCardModel } from './card-model'

// One card at a time: a new one takes its place. A card that has to be seen gives way only to another such card, so that
// an old fault can't hide that the recording has stopped. Every other card that comes meanwhile is lost.

interface CardState {
  shown: { card: ToastPayload; model: WidgetCardModel } | null
  /** How many cards were shown since the page was opened. */
  showings: number
}

const useCardStore = create<CardState>(() => ({ shown: null, showings: 0 }))

function showCard(card: ToastPayload) {
  const { shown, showings } = useCardStore.getState()
  const model = { id: `${card.id}#${showings + 1}`, ...toCardModel(card, new Date()) }
  if (shown?.model.lingerMs === null && model.lingerMs !== null) return
  announceCard(card, { isNew: shown?.card.id !== card.id })
  useCardStore.setState({ shown: { card, model }, showings: showings + 1 })
}

const clear = () => useCardStore.setState({ shown: null })

const removeCard = (cardId: string) => {
  if (useCardStore.getState().shown?.card.id === cardId) clear()
}

/** Takes the card away, once: a time-out or a second click that comes late finds nothing. */
function takeCard(modelId: string) {
  const { shown } = useCardStore.getState()
  if (shown?.model.id !== modelId) return null
  clear()
  return shown.card
}

function dismiss(modelId: string, reason: 'timeout' | 'user') {
  const card = takeCard(modelId)
  if (card) reportCardDismissal(card, reason)
}

function openApp(modelId: string) {
  const card = takeCard(modelId)
  if (card) openAppForCard(card)
}

function runAction(modelId: string) {
  const card = takeCard(modelId)
  if (card) runCardAction(card)
}

/** What the shell sends while the component stands: it learns when it can send cards here. */
export function useWidgetNotifications() {
  useEffect(() => {
    const shell = desktopBridge()
    if (!shell) return undefined
    const unsubscribe = [
      shell.onWidgetNotificationPush(showCard),
      shell.onWidgetNotificationRemove(removeCard),
      // Cards name patients and sessions: the next user must not see them.
      shell.onAuthStateChange((isSignedIn) => !isSignedIn && clear()),
    ]
    shell.widgetReportNotificationsReady(true)
    return () => {
      shell.widgetReportNotificationsReady(false)
      unsubscribe.forEach((end) => end())
    }
  }, [])
  const notification = useCardStore(({ shown }) => shown?.model ?? null)
  return { notification, dismiss, openApp, runAction }
}
