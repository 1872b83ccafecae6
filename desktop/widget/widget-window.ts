import { app, screen } from 'electron'
import { getAuthState, subscribeToAuthState } from '../account/auth-state'
import { floatOnMac, OVERLAY_LOOK } from '../windows/overlay-window'
import { createPageWindow } from '../windows/page-window'
import { startClickThrough } from './click-through'
import { redirectWidgetActivation } from './widget-activation'
import { bindWidgetDisplayObserver } from './widget-display-observer'

interface WidgetOptions {
  showMainWindow: () => void
}

/**
 * The floating session widget. Its window covers the screen, shows only while somebody is signed in and never takes the
 * focus by itself.
 */
export function createWidgetPrototypeWindow({ showMainWindow }: WidgetOptions) {
  const widget = createPageWindow(
    {
      ...OVERLAY_LOOK,
      ...screen.getPrimaryDisplay().workArea,
      title: 'Widget prototype',
      alwaysOnTop: true,
    },
    'widget',
  )
  floatOnMac(widget)
  bindWidgetDisplayObserver(widget, screen)

  function followSignIn(isSignedIn: boolean) {
    if (widget.isDestroyed()) return
    if (isSignedIn) widget.showInactive()
    else widget.hide()
  }

  widget.once('ready-to-show', () => {
    followSignIn(getAuthState())
    const isWidgetInteractive = startClickThrough(widget, () => screen.getCursorScreenPoint())
    const stopRedirect = redirectWidgetActivation({ app, widget, isWidgetInteractive, showMainWindow })
    const stopFollowing = subscribeToAuthState(followSignIn)
    widget.once('closed', () => {
      stopRedirect()
      stopFollowing()
    })
  })
  return widget
}
