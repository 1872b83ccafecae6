import type { DictateController } from '../dictation/dictate-controller'
import type { Permissions } from '../permissions/permissions'
import { isSettingsPane } from '../permissions/settings-panes'
import type { MessageHandlers, RequestHandlers } from './handlers'
import type { ShellPages } from './shell-pages'

export interface DictationOptions {
  pages: ShellPages
  dictateController: DictateController
  permissions: Permissions
  /** Gives the focus back to the application that the widget took it from. */
  releaseWidgetFocus: () => Promise<void>
}

export const dictationRequests = ({
  dictateController,
  permissions,
  releaseWidgetFocus,
}: Omit<DictationOptions, 'pages'>) =>
  ({
    'permissions:check': permissions.checkPermissions,
    'permissions:request-microphone': permissions.requestMicrophone,
    'dictate:get-status': () => dictateController.getStatus(),
    'dictate:update-settings': (_sender, patch) => {
      dictateController.updateSettings(patch)
      return dictateController.getStatus()
    },
    'dictate:paste': async (sender, text) => {
      if (!dictateController.isDictatePage(sender)) return false
      // Wherever the focus is by then, the text must reach the clipboard.
      await releaseWidgetFocus().catch(() => {})
      return dictateController.paste(text)
    },
  }) satisfies Partial<RequestHandlers>

export const dictationMessages = ({
  pages,
  dictateController,
  permissions,
  releaseWidgetFocus,
}: DictationOptions) =>
  ({
    'permissions:open-settings': (_sender, pane) => {
      if (isSettingsPane(pane)) permissions.openSystemSettings(pane)
    },
    'dictate:request-accessibility': () =>
      void permissions.requestAccessibility().then(dictateController.requestAccessibilityRecheck),
    'dictate:toggle-hands-free': (_sender, source) => {
      if (dictateController.toggleHandsFree(source) === 'unavailable') {
        pages.showMainWindow()
        pages.sendToMainWhenReady('tray:open-settings', 'dictate')
      } else void releaseWidgetFocus()
    },
    'dictate:report-update-required': (_sender, isRequired: unknown) =>
      dictateController.setUpdateRequired(isRequired === true),
    'dictate:close': () => dictateController.close(),
  }) satisfies Partial<MessageHandlers>
