import { createContext, use, useEffect, useEffectEvent } from 'react'

export type SettingsPageHeader = {
  title?: string
  description?: string
  hasBack?: boolean
  /** Instead of the way back in the browser's history. */
  onBack?: () => void
}

export const SettingsPageHeaderContext = createContext<(header: SettingsPageHeader | null) => void>(() => {})

/** Puts the page's title into the header that all settings share, until the page is left. */
export function useSettingsPageHeader({ title, description, hasBack, onBack }: SettingsPageHeader) {
  const setHeader = use(SettingsPageHeaderContext)
  const goBack = useEffectEvent(() => onBack?.())
  const hasOnBack = onBack !== undefined
  useEffect(() => {
    setHeader({ title, description, hasBack, onBack: hasOnBack ? () => goBack() : undefined })
    return () => setHeader(null)
  }, [setHeader, title, description, hasBack, hasOnBack])
}
