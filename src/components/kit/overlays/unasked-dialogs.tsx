import { Dialog as DialogPrimitive } from 'radix-ui'
import { createContext, useEffect, useState, type ComponentProps, type ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { DIALOG_BOX, goOnWriting, useIsWriting } from './writing'

export const UnaskedContext = createContext(false)

/**
 * Around dialogs that come by themselves. They would take the words of whoever is writing, so they wait until the keys
 * rest, and step aside when the writing goes on after all.
 */
export const UnaskedDialogs = ({ children }: { children: ReactNode }) => (
  <UnaskedContext value>{children}</UnaskedContext>
)

type RootProps = ComponentProps<typeof DialogPrimitive.Root>

export function UnaskedRoot({ open: isDue = false, ...props }: RootProps) {
  const isWriting = useIsWriting()
  const [hasCome, setCome] = useState(false)
  const isOpen = isDue && (hasCome || !isWriting)
  if (isOpen !== hasCome) setCome(isOpen)

  useEffect(() => {
    if (!isOpen) return undefined
    const listening = new AbortController()
    const stepAside = (event: KeyboardEvent) => {
      // Letters mean nothing to a dialog in which nothing has been pressed yet.
      if (!(event.target instanceof Element && event.target.matches(DIALOG_BOX))) return
      goOnWriting(event, () => flushSync(() => setCome(false)))
    }
    window.addEventListener('keydown', stepAside, { capture: true, signal: listening.signal })
    return () => listening.abort()
  }, [isOpen])

  return (
    // What is opened from within was asked for.
    <UnaskedContext value={false}>
      <DialogPrimitive.Root open={isOpen} {...props} />
    </UnaskedContext>
  )
}
