import type { ReactNode } from 'react'
import { I18nextProvider, useTranslation as useLibraryTranslation } from 'react-i18next'
import { texts, type Translate } from './translate'

export function I18nProvider({ children }: { children: ReactNode }) {
  return <I18nextProvider i18n={texts}>{children}</I18nextProvider>
}

export function useTranslation(): { t: Translate } {
  const { t } = useLibraryTranslation()
  return { t: (key, values) => t(key, values) }
}
