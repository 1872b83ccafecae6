import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useCreatePickerHandoff, useDrivePickerToken } from './change-connection'
import { buildDrivePickUrl, waitForDrivePick } from './drive-pick'
import { showGooglePicker } from './google-picker'
import { rememberDrivePicks } from './queries'
import { DRIVE_PICK_QUERY_MAX_LENGTH, DRIVE_SHARE_MAX_FILES } from './records'

export type DrivePickOptions = { fileIds?: string[]; query?: string }

/** Picks Google Drive files for the assistant; null when nothing was picked after all. */
export function useDrivePicker() {
  const token = useDrivePickerToken()
  const handoff = useCreatePickerHandoff()

  /** Google's chooser needs a browser, so the desktop application hands over to the system's. */
  const pickInSystemBrowser = async ({ fileIds, query }: DrivePickOptions, shell: DesktopShell) => {
    const { code } = await handoff.mutateAsync({
      fileIds: fileIds?.slice(0, DRIVE_SHARE_MAX_FILES),
      query: query?.slice(0, DRIVE_PICK_QUERY_MAX_LENGTH),
    })
    const requestId = crypto.randomUUID()
    const picked = waitForDrivePick(requestId)
    await shell.openExternalUrl(buildDrivePickUrl(code, requestId))
    return picked
  }

  return {
    isOpening: token.isPending || handoff.isPending,
    pick: async (options: DrivePickOptions = {}) => {
      const shell = desktopBridge()
      const picked = shell
        ? await pickInSystemBrowser(options, shell)
        : await showGooglePicker(await token.mutateAsync(), options)
      const files = picked?.slice(0, DRIVE_SHARE_MAX_FILES) ?? null
      if (files) rememberDrivePicks(files)
      return files
    },
  }
}

type DesktopShell = NonNullable<ReturnType<typeof desktopBridge>>
