import type { ReactNode } from 'react'
import { I18nextProvider } from 'react-i18next'
import { texts } from './translate'

export function I18nProvider({ children }: { children: ReactNode }) {
  return <I18nextProvider i18n={texts}>{children}</I18nextProvider>
}
