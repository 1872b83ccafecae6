import '@/components/kit/hands-and-panels'
import '@/i18n/signed-in-texts'
import { QueryClientProvider } from '@tanstack/react-query'
import type { ComponentType } from 'react'
import { DictateOverlay } from '@/components/dictation-capture/dictate-overlay'
import { ToastWindowApp } from '@/components/toast-window/toast-window-app'
import { WidgetPrototypeApp } from '@/components/widget-prototype/widget-prototype-app'
import { queryClient } from '@/config/queries/query-client'
import { useDesktopAuthTokenSync } from '@/services/users'
import type { OverlayWindow } from '@/utils/client-environment'

// The desktop application's small windows over other programs. Each shows one screen that has no address, so they
// start without the router, and load none of the pages.

const overlay = (Screen: ComponentType) =>
  function Overlay() {
    useDesktopAuthTokenSync()
    return (
      <QueryClientProvider client={queryClient}>
        <Screen />
      </QueryClientProvider>
    )
  }

export const OVERLAY_SCREENS: Record<OverlayWindow, ComponentType> = {
  toast: overlay(ToastWindowApp),
  dictate: overlay(DictateOverlay),
  widget: overlay(WidgetPrototypeApp),
}
