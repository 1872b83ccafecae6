import { useCallback, useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import type { DictateSettings, DictateStatus } from '@desktop/bridge-records'

/** What the shell last said of dictation; null until it has. */
export function useDictateStatus() {
  const [status, setStatus] = useState<DictateStatus | null>(null)

  const refresh = useCallback(() => {
    void desktopBridge()
      ?.getDictateStatus()
      .then(setStatus)
      .catch(() => {})
  }, [])

  // A permission may have been granted in the system's settings meanwhile.
  useEffect(() => {
    refresh()
    window.addEventListener('focus', refresh)
    return () => window.removeEventListener('focus', refresh)
  }, [refresh])

  return {
    status,
    refresh,
    update: (changes: Partial<DictateSettings>) =>
      void desktopBridge()
        ?.updateDictateSettings(changes)
        .then(setStatus)
        .catch(() => {}),
    requestAccessibility: () => desktopBridge()?.requestDictateAccessibility(),
  }
}
