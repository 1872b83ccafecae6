/*
 * Takes a picker handoff through two steps, the exchange of a code and Google's chooser, and keeps
 * the outcome in one state. `start` begins the exchange, and only its success opens the chooser. A
 * failure of either step sets a result with no files.
 */
import { useState } from 'react'
import { apiErrorCode } from '@/config/backend/api-error-code'
import { DRIVE_SHARE_MAX_FILES, showGooglePicker, useExchangePickerHandoff } from '@/services/connectors'

type PickedFiles = NonNullable<Awaited<ReturnType<typeof showGooglePicker>>>

export type DriveHandoff = {
  result?: 'picked' | 'cancelled' | 'linkExpired' | 'pickerFailed'
  files: PickedFiles
}

/** Exchanges the application's one-time code for the right to show Google's chooser, and shows it. */
export function useDriveHandoff() {
  const [handoff, setHandoff] = useState<DriveHandoff>({ files: [] })
  const { mutate, isSuccess } = useExchangePickerHandoff({
    onError: (error) => {
      // Only this code is reported as an expired link; any other failed exchange shows as
      // `pickerFailed`.
      const isOver = apiErrorCode(error) === 'invalid_picker_handoff_code'
      setHandoff({ result: isOver ? 'linkExpired' : 'pickerFailed', files: [] })
    },
  })
  return {
    ...handoff,
    isPicking: isSuccess,
    start: (code: string) =>
      mutate(
        { code },
        {
          // Everything in the answer besides `fileIds` and `query` is passed on as the token. An
          // empty or absent selection counts as cancelled, and a longer one is cut to the maximum.
          onSuccess: ({ fileIds, query, ...token }) =>
            void showGooglePicker(token, { fileIds, query }).then(
              (picked) =>
                setHandoff({
                  result: picked?.length ? 'picked' : 'cancelled',
                  files: picked?.slice(0, DRIVE_SHARE_MAX_FILES) ?? [],
                }),
              () => setHandoff({ result: 'pickerFailed', files: [] }),
            ),
        },
      ),
  }
}
