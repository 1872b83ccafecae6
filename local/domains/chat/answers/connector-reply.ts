/*
 * Answers a connector event with text. A new connection gets one sentence; picked files get a list
 * in which each name carries the same reference as its entry in answer.connectorFiles.
 */
import { listed, refOf, type Answer } from './answer.ts'
import type { ConnectorEvent, Question } from './question.ts'

const NAMES = { google_drive: 'Google Drive', gmail: 'Gmail', dropbox: 'Dropbox' }

/** After a connection was made, or files were picked, from within the chat. */
export function connectorReply({ world, user }: Question, event: ConnectorEvent, answer: Answer): string {
  if (event.kind === 'connector_connected') {
    return `${NAMES[event.connector]} is connected. Ask me about what is in it.`
  }
  const shared = event.files.map(({ id, name }) => {
    // The key begins with the asking user's id, so the lookup is bound to that user. A file
    // without an entry is still listed, and its url falls back to the support page.
    const known = world.collection('drive_files').get(`${user.id} ${id}`)
    const ref = refOf(`drive-${id}`)
    const url = known?.web_url ?? `${world.origin}/site/support`
    answer.connectorFiles.push({ connector: 'google_drive', name, url, ref })
    return `${name} [${ref}]`
  })
  answer.step({
    name: 'list_documents',
    doing: 'Opening the shared files',
    done: 'Opened the shared files',
    result: { type: 'files', files: event.files.map(({ name }) => ({ name })) },
  })
  return `I can now use these files:\n\n${listed(shared)}`
}
