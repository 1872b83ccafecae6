import { AnimatePresence } from 'motion/react'
import { useRef } from 'react'
import { useCardsOfShell } from './shown-cards'
import { ToastCard } from './toast-card'
import { useClickThrough } from './use-click-through'
import { useHeightReport } from './use-height-report'

/** The page of the window at the top right of the screen, above all other applications. */
export function ToastWindowApp() {
  const cards = useCardsOfShell()
  const list = useRef<HTMLUListElement>(null)
  const isEmpty = cards.length === 0
  const reportHeight = useHeightReport(list, isEmpty)
  useClickThrough(list, isEmpty)
  return (
    <div className="max-h-screen scrollbar-none overflow-x-hidden overflow-y-auto pb-6">
      <ul ref={list} className="flex flex-col gap-2">
        <AnimatePresence onExitComplete={reportHeight}>
          {cards.map((card) => (
            <li key={card.id} className="@container">
              <ToastCard key={card.arrival} card={card} />
            </li>
          ))}
        </AnimatePresence>
      </ul>
    </div>
  )
}
