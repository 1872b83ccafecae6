/*
 * Lists the Drive files a user has shared and gives out tokens for the picker. A picker in a
 * browser is reached in two steps: the handoff packs the user and the wished files into a code,
 * and the exchange redeems that code for a token and the same wishes. The exchange takes the user
 * from the code alone, so whatever it needs must be in the subject.
 */
import { z } from 'zod'
import type { Module } from '../core/server/module.ts'
import { giveCode, redeemCode } from '../core/people/one-time-codes.ts'
import { refuse } from '../core/server/refusal.ts'
import { newSecret } from '../core/people/sessions.ts'
import type { World } from '../core/world/world.ts'

/** A file that a user has shared through the picker. */
type StoredDriveFile = {
  /** User and file: `1 drive-3`. */
  id: string
  user_id: number
  file_id: string
  name: string
  mime_type: string
  web_url: string | null
}

declare module '../core/world/world.ts' {
  interface Collections {
    drive_files: StoredDriveFile
    /** Which user a picker's access token belongs to. */
    picker_tokens: { id: string; user_id: number }
  }
}

/**
 * Five minutes to get from the desktop to the browser.
 */
const HANDOFF_LIFETIME_MS = 300_000
/**
 * Checks the wishes twice, when they arrive and when they are read back out of the code.
 */
const pick = z.object({ file_ids: z.array(z.string()).nullish(), query: z.string().max(255).nullish() })

/** Picking single files in Google Drive. The desktop hands the picker over to a browser with a code. */
export const drivePicker: Module = ({ api, world }) => {
  api.get('connectors/google_drive/files', ({ user }) => ({
    files: world
      .collection('drive_files')
      .filter(({ user_id }) => user_id === user.id)
      .map(({ file_id, name, mime_type, web_url }) => ({ id: file_id, name, mime_type, web_url })),
  }))

  api.post('connectors/google_drive/picker-token', ({ user }) => pickerToken(world, user.id))

  api.post('connectors/google_drive/picker-handoff', (call) => {
    const subject = JSON.stringify({ user_id: call.user.id, ...call.read(pick) })
    return { code: giveCode(world, 'picker-handoff', subject, HANDOFF_LIFETIME_MS) }
  })

  api.unguarded.post('connectors/google_drive/picker-handoff/exchange', (call) => {
    const { code } = call.read(z.object({ code: z.string() }))
    // A code that cannot be redeemed ends here, before any token is made.
    const subject = redeemCode(world, 'picker-handoff', code) ?? refuse('invalid_picker_handoff_code')
    const { user_id, ...picked } = pick.extend({ user_id: z.int() }).parse(JSON.parse(subject))
    // Wishes that were left out become null, so both keys are present in the answer.
    return { ...pickerToken(world, user_id), file_ids: picked.file_ids ?? null, query: picked.query ?? null }
  })
}

function pickerToken(world: World, userId: number) {
  // The token is itself the id of the row, so whoever holds it can be traced to the user by a
  // plain lookup.
  const { id } = world.collection('picker_tokens').put({ id: newSecret(), user_id: userId })
  return { access_token: id, app_id: 'local', developer_key: 'local' }
}
