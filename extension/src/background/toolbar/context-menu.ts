import { copy } from '../../shared/copy'

const RECORD_CALL_MENU_ID = 'record-call'

/** Made once, at install; the browser keeps it. It shows only on the tab of a call that can be recorded. */
export function createRecordCallMenu(): void {
  chrome.contextMenus.create(
    {
      id: RECORD_CALL_MENU_ID,
      title: copy('browserExtension.menu.recordCall'),
      contexts: ['page', 'frame', 'selection', 'link', 'image', 'video', 'audio'],
      visible: false,
    },
    // An update finds the item in place. Reading the error keeps it out of the browser's list of errors.
    () => chrome.runtime.lastError,
  )
}

export async function setRecordMenuVisible(visible: boolean): Promise<void> {
  await chrome.contextMenus.update(RECORD_CALL_MENU_ID, { visible }).catch(() => undefined)
}

export const isRecordCallClick = (menuItemId: string | number) => menuItemId === RECORD_CALL_MENU_ID
