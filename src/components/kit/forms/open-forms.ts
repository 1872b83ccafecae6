import { useEffect } from 'react'

interface OpenForm {
  /** What was typed is here alone. */
  isTyped: boolean
  /** It is on its way, and its dialog or page may go. */
  isSending: boolean
}

const openForms = new Set<OpenForm>()

export function useOpenForm({ isTyped, isSending }: OpenForm) {
  useEffect(() => {
    const form = { isTyped, isSending }
    openForms.add(form)
    return () => void openForms.delete(form)
  }, [isTyped, isSending])
}

export const typedForms = () => [...openForms].filter(({ isTyped }) => isTyped)
