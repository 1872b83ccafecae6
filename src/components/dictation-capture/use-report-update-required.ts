import { useEffect } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useIsDesktopUpdateRequired } from '@/services/app-version'

/** The shell starts no dictation in a version that the backend no longer works with. */
export function useReportUpdateRequired() {
  const isRequired = useIsDesktopUpdateRequired()
  useEffect(() => {
    desktopBridge()?.dictateReportUpdateRequired(isRequired)
  }, [isRequired])
}
