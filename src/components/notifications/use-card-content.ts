import { useState } from 'react'
import { cardContent, type Card } from './card-content'

/** As of the moment at which the card came: its text does not count down. */
export function useCardContent(card: Card) {
  const [arrival] = useState(() => new Date())
  return cardContent(card, arrival)
}
