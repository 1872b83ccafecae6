import { useEffect, useEffectEvent, useRef } from 'react'
import { useFormState, type FieldValues, type UseFormReturn } from 'react-hook-form'

interface OpenForm {
  /** When it was sent as it stands; null when something was typed since, or was refused. */
  sentAt: () => number | null
}

const typed = new Set<OpenForm>()

/** The forms on the page that hold something typed. */
export const typedForms = (): readonly OpenForm[] => [...typed]

let formGone: (texts: readonly string[]) => void = () => {}
/** Hears what was typed in a form that goes away with it. */
export const onFormGone = (listener: typeof formGone) => void (formGone = listener)

export function useOpenForm<Values extends FieldValues, Output>({
  control,
  getValues,
}: Pick<UseFormReturn<Values, unknown, Output>, 'control' | 'getValues'>) {
  const { isDirty, isSubmitting, errors, dirtyFields } = useFormState({ control })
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
  const gone = useEffectEvent(() => {
    const isTyped = ([name, value]: [string, unknown]) => name in dirtyFields && typeof value === 'string'
    if (isDirty)
      formGone(
        Object.entries(getValues())
          .filter(isTyped)
          .map(([, value]) => String(value)),
      )
  })
  useEffect(() => () => gone(), [])
}
