import { readDocument } from '../../../scripts/read-document.ts'
import { newSource, type Fact } from '../facts/fact.ts'
import { documentFacts } from '../facts/files.ts'
import { listed, type Answer } from './answer.ts'
import type { Attached, Question } from './question.ts'
import { findFacts } from './search.ts'

const MOST_LINES = 4

/** From what was attached. Files that are still being read get their answer when they are done. */
export async function attachmentsReply(asked: Question, answer: Answer): Promise<string> {
  const { world, chat, attachments } = asked
  const isWaiting = ({ id }: Attached) => world.collection('patient_files').get(id)?.state === 'processing'
  const waiting = attachments.filter(isWaiting)
  chat.awaited_file_ids = waiting.map(({ id }) => id)
  const parts: string[] = []
  for (const file of attachments.filter((file) => !isWaiting(file)))
    parts.push(await about(file, asked, answer))
  if (waiting.length > 0) {
    const names = waiting.map(({ name }) => name).join(', ')
    parts.push(`I'm still reading ${names}. I'll go on as soon as that is done.`)
  }
  return parts.join('\n\n')
}

async function about(file: Attached, asked: Question, answer: Answer): Promise<string> {
  const stored = asked.world.collection('patient_files').get(file.id)
  if (stored?.failure) {
    answer.step({
      name: 'read_file',
      doing: `Reading ${file.name}`,
      done: `Couldn't read ${file.name}`,
      fails: true,
    })
    return `I couldn't read ${file.name} (${stored.failure.reason}).`
  }
  const facts = stored ? await documentFacts(asked.world, stored) : await factsOfUpload(file, asked)
  answer.step({
    name: 'read_file',
    doing: `Reading ${file.name}`,
    done: `Read ${file.name}`,
    result: {
      type: 'text',
      text: facts
        .slice(0, 8)
        .map(({ text }) => text)
        .join('\n'),
    },
    summary: `${facts.length} lines`,
  })
  if (facts.length === 0) return `I can see ${file.name}, but there is no text in it that I can read.`
  const wanted = findFacts(asked.text, facts, MOST_LINES)
  const shown = wanted.length > 0 ? wanted : facts.slice(0, MOST_LINES)
  const lead = wanted.length > 0 ? `${file.name} says about that:` : `${file.name} begins like this:`
  return `${lead}\n\n${listed(shown.map((fact) => answer.cite(fact)))}`
}

/** A file that belongs to the chat alone. */
async function factsOfUpload({ id, name }: Attached, { world }: Question): Promise<Fact[]> {
  const bytes = world.collection('uploads').get(id)?.content?.bytes
  const isPlain = /\.(csv|tsv|json)$/i.test(name)
  const text =
    bytes && (isPlain ? new TextDecoder().decode(bytes) : await readDocument(name, new Uint8Array(bytes)))
  const source = newSource({ id: `upload-${id}`, kind: 'attachment', document_id: id, label: name })
  const lines = (text ?? '').split('\n').map((line) => line.replace(/^[#>\-*\s]+/, '').trim())
  return lines
    .filter((line) => line.length > 2)
    .map((line, index) => ({
      text: line,
      heading: name,
      source: { ...source, id: `${source.id}-${index + 1}`, passage: line },
    }))
}
