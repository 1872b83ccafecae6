import type { ExtensionState } from '@/services/browser-extension/messages/extension-pushes'

/** How the clinician has set the extension up in the browser; null where the browser doesn't tell. */
export async function readExtensionState(): Promise<ExtensionState> {
  const [pinned, shortcut] = await Promise.all([readPinned(), readActionShortcut()])
  return { pinned, shortcut }
}

async function readPinned(): Promise<boolean | null> {
  try {
    return (await chrome.action.getUserSettings()).isOnToolbar ?? null
  } catch {
    return null
  }
}

/** The keys that do the same as a click on the toolbar button. */
export async function readActionShortcut(): Promise<string | null> {
  try {
    const commands = await chrome.commands.getAll()
    return commands.find(({ name }) => name === '_execute_action')?.shortcut || null
  } catch {
    return null
  }
}
