import { execFile } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { promisify } from 'node:util'
import type { Shell, SystemPreferences } from 'electron'
import type { DesktopPermissions, SystemSettingsPane } from '../shared/bridge-records'
import { paneAddress } from './settings-panes'

const RESET_TIMEOUT_MS = 5_000

export interface PermissionsDeps {
  platform: string
  /** Where the application's packaged code lies. */
  appPath: string
  system: Pick<
    SystemPreferences,
    'askForMediaAccess' | 'getMediaAccessStatus' | 'isTrustedAccessibilityClient'
  >
  openExternal: Shell['openExternal']
  /** Fails when the tool does, or takes longer. */
  runTool?: (tool: string, options: string[], timeoutMs: number) => Promise<unknown>
}

export type Permissions = ReturnType<typeof createPermissions>

/** What the operating system allows the application: the microphone and, on macOS, to read keys and to press some. */
export function createPermissions({
  platform,
  appPath,
  system,
  openExternal,
  runTool = runSystemTool,
}: PermissionsDeps) {
  const isMac = platform === 'darwin'

  const isAccessibilityGranted = () => !isMac || system.isTrustedAccessibilityClient(false)

  /** The identifier that macOS keeps the application's permissions under. */
  function readBundleId(): string | null {
    try {
      const properties = readFileSync(join(appPath, '..', '..', 'Info.plist'), 'utf8')
      return /<key>CFBundleIdentifier<\/key>\s*<string>([^<]+)<\/string>/.exec(properties)?.[1] ?? null
    } catch {
      return null
    }
  }

  async function resetAccessibilityGrant(): Promise<boolean> {
    const bundleId = isMac ? readBundleId() : null
    if (!bundleId) return false
    try {
      await runTool('/usr/bin/tccutil', ['reset', 'Accessibility', bundleId], RESET_TIMEOUT_MS)
      return true
    } catch {
      return false
    }
  }

  const openSystemSettings = (pane: SystemSettingsPane) =>
    void openExternal(paneAddress(pane, platform)).catch(() => {})

  return {
    isAccessibilityGranted,

    /**
     * Has macOS ask the clinician. It asks only for an application that it has no entry of, and an entry from before
     * an update may look switched on and count for nothing, so the old one is removed first.
     */
    async requestAccessibility() {
      if (isAccessibilityGranted()) return
      if (!(await resetAccessibilityGrant())) openSystemSettings('accessibility')
      system.isTrustedAccessibilityClient(true)
    },

    checkPermissions: (): DesktopPermissions => ({
      microphone: system.getMediaAccessStatus('microphone'),
      accessibility: isAccessibilityGranted(),
    }),

    requestMicrophone: () => system.askForMediaAccess('microphone'),
    openSystemSettings,
  }
}

const runSystemTool = (tool: string, options: string[], timeout: number) =>
  promisify(execFile)(tool, options, { timeout })
