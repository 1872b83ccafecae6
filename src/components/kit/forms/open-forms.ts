import { useEffect, useRef } from 'react'
import { useFormState, type FieldValues, type UseFormReturn } from 'react-hook-form'

interface OpenForm {
  /** When it was sent as it stands; null when something was typed since, or was refused. */
  sentAt: () => number | null
}

const typed = new Set<OpenForm>()

/** The forms on the page that hold something typed. */
export const typedForms = (): readonly OpenForm[] => [...typed]

export function useOpenForm<Values extends FieldValues, Output>({
  control,
  getValues,
}: Pick<UseFormReturn<Values, unknown, Output>, 'control' | 'getValues'>) {
  const { isDirty, isSubmitting, errors } = useFormState({ control })
  const isRefused = Object.keys(errors).length > 0
  const sent = useRef<{ at: number; values: string }>(undefined)
  useEffect(() => {
    if (isSubmitting) sent.current = { at: Date.now(), values: JSON.stringify(getValues()) }
  }, [isSubmitting, getValues])
  useEffect(() => {
    if (!isDirty) return undefined
    const isSentAsItStands = () => !isRefused && sent.current?.values === JSON.stringify(getValues())
    const form = { sentAt: () => (isSentAsItStands() ? (sent.current?.at ?? null) : null) }
    typed.add(form)
    return () => void typed.delete(form)
  }, [isDirty, isRefused, getValues])
}
