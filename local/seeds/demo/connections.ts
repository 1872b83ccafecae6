import type { ConnectorStatus } from '../../core/practice/consents.ts'
import type { World } from '../../core/world/world.ts'
import type { FileConnector } from '../../domains/connectors.ts'

const DAY_MS = 86_400_000
const GOOGLE = 'https://www.googleapis.com/auth/'

const SHARED_FILES = [
  ['drive-1', 'Marsh lab results.pdf', 'application/pdf'],
  ['drive-3', 'Delgado diet diary', 'application/vnd.google-apps.document'],
  ['drive-7', 'Hypertension guideline 2030.pdf', 'application/pdf'],
  ['drive-9', 'Sleep exercises.pdf', 'application/pdf'],
] as const

/** Outside services, assistant clients, referrals and words: every state that the settings show. */
export function connections(world: World): void {
  connect(world, 1, 'google_drive', 'connected', [`${GOOGLE}drive.file`])
  connect(world, 1, 'gmail', 'permission_not_granted')
  connect(world, 3, 'google_drive', 'access_lost')
  connect(world, 4, 'dropbox', 'personal_account')
  connect(world, 6, 'google_drive', 'connected', [`${GOOGLE}drive.readonly`])
  connect(world, 6, 'gmail', 'connected', [`${GOOGLE}gmail.readonly`])
  connect(world, 9, 'dropbox', 'provider_no_response')
  for (const [file_id, name, mime_type] of SHARED_FILES)
    world.collection('drive_files').put({
      id: `1 ${file_id}`,
      user_id: 1,
      file_id,
      name,
      mime_type,
      web_url: `${world.origin}/site/support`,
    })
  world.collection('connector_requests').put({
    id: 1,
    user_id: 1,
    tool_name: 'OneDrive',
    use_case: 'Our referral letters are there.',
    created_at: world.clock.time(-9 * DAY_MS),
  })
  assistants(world)
  referrals(world)
  const owner = world.collection('users').get(1)
  if (owner) owner.dictionary = ['lisinopril', 'metformin', 'HbA1c', 'Okafor', 'SOAP', 'Halvend']
}

function connect(
  world: World,
  user_id: number,
  connector: FileConnector,
  status: ConnectorStatus,
  granted_scopes: string[] = [],
): void {
  const provider = connector === 'dropbox' ? 'dropbox' : 'google'
  const id = `${user_id} ${connector}`
  const last_used_at = status === 'connected' ? world.clock.time(-DAY_MS / 6) : null
  world
    .collection('connectors')
    .put({ id, user_id, connector, provider, status, last_used_at, granted_scopes })
  const email = world.collection('users').get(user_id)?.email_address ?? ''
  const baa_confirmed_at = world.clock.time(-60 * DAY_MS)
  world
    .collection('connector_accounts')
    .put({ id: `${user_id} ${provider}`, user_id, provider, email, baa_confirmed_at })
}

function assistants(world: World): void {
  const connected = (id: string, provider_name: string, days: number, last_used_at: string | null) =>
    world.collection('mcp_connections').put({
      id,
      user_id: 1,
      provider: provider_name.toLowerCase(),
      provider_name,
      connected_at: world.clock.time(-days * DAY_MS),
      last_used_at,
      expires_at: world.clock.time((30 - days) * DAY_MS),
    })
  connected('assistant-1', 'Claude', 12, world.clock.time(-DAY_MS / 8))
  connected('assistant-2', 'ChatGPT', 3, null)
}

function referrals(world: World): void {
  world.collection('referrals').put({
    id: 1,
    referral_code: 'olivia-4821',
    registered_count: 5,
    converted_count: 3,
    pending_count: 1,
    pending_amount_cents: 5_000,
    credited_amount_cents: 10_000,
    available_credit_cents: 6_000,
  })
}
