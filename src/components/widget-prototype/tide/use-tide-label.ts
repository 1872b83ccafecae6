import { useState } from 'react'

export type LabelKey = 'pill' | 'pause' | 'end' | 'dictate' | 'prep' | 'upcoming'

/** Which control says what it does: one at a time, the last one that was pointed at. */
export function useTideLabel() {
  const [active, setActive] = useState<LabelKey | null>(null)
  const hide = (key: LabelKey) => setActive((now) => (now === key ? null : now))
  return {
    active,
    hide,
    /** For the element whose label it is. */
    showOnHover: (key: LabelKey) => ({
      onPointerEnter: () => setActive(key),
      onPointerLeave: () => hide(key),
      // From outside in: the innermost element has the say.
      onFocusCapture: () => setActive(key),
      onBlur: () => hide(key),
    }),
  }
}
