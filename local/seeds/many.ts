/*
 * Fills a world with thousands of records for a single clinician, to show how the app copes with
 * size. The owner is created first, since the other steps stamp their records with its ids.
 * Patients get the ids 1 to 5000, which visits, chats and files then compute by arithmetic instead
 * of looking them up. Chat messages are the exception to filling up front: they are stored when a
 * chat is recalled.
 */
import type { StoredUser } from '../core/people/people.ts'
import { makePdf } from '../core/practice/pdf.ts'
import type { World } from '../core/world/world.ts'
import { quickAnswerTo } from '../domains/chat/answers/answer-to.ts'
import { newMessage } from '../domains/chat/message.ts'
import { newChat } from '../domains/chat/stored.ts'
import { storeTurn } from '../domains/chat/turn/store-turn.ts'
import { newPatient } from '../domains/patient/stored.ts'
import { newVisit } from '../domains/visit/stored.ts'
import { FileContent } from '../outside/stored-files.ts'
import { generatedPatients } from './demo/generated-patients.ts'
import { systemTemplates } from './demo/note-templates.ts'
import { storeFile } from './files/store-file.ts'
import { longHistory } from './long-history.ts'
import { solo } from './solo.ts'

const PATIENTS = 5_000
const VISITS = 20_000
const TEMPLATES = 400
const CHATS = 1_000
/**
 * Keep this even: every turn stores a question and an answer, so chat 1 runs half as many turns.
 */
const MESSAGES = 300
const FILES = 300
const HOUR_MS = 3_600_000

/** One clinician with far more than anybody has: what is quick here is quick for all. */
export function many(world: World): void {
  const owner = solo(world)
  systemTemplates(world)
  patients(world, owner)
  visits(world, owner)
  templates(world, owner)
  chats(world, owner)
  files(world, owner)
}

/** The first of them has a long history. */
function patients(world: World, owner: StoredUser): void {
  const { id: user_id, team_id, created_at } = owner
  const stored = world.collection('patients')
  // Index 0 becomes patient 1, the one that `files` refers to. For the others the condition is
  // false, and spreading false adds nothing.
  for (const [index, person] of generatedPatients(PATIENTS).entries())
    stored.put({
      id: index + 1,
      ...newPatient({ ...person, team_id, created_at, created_by_id: user_id, care_team_ids: [user_id] }),
      ...(index === 0 && longHistory(world, owner)),
    })
}

/** All of them belong to the patient with the long history. */
function files(world: World, { id: uploaded_by_id }: StoredUser): void {
  // One content object serves all 300 files, so the letter isn't described anew for each.
  const content = new FileContent(() => makePdf([['A letter']]))
  for (let number = 1; number <= FILES; number += 1)
    storeFile(world, content, {
      id: `file-${number}`,
      patient_id: 1,
      name: `Letter ${number}.pdf`,
      page_estimate: 1,
      uploaded_at: world.clock.time(-number * 24 * HOUR_MS),
      uploaded_by_id,
    })
}

/** Four an hour, back from now, each with a patient. */
function visits(world: World, { id: user_id, team_id }: StoredUser): void {
  // Seven shares no factor with 5000, so the patient ids run through everybody before they repeat,
  // and each patient ends up with exactly four visits: index 0 gives patient 1, index 1 patient 8.
  const stored = world.collection('visits')
  for (let index = 0; index < VISITS; index += 1) {
    // Index 0 ran from 60 to 30 minutes ago, index 1 from 75 to 45, so neighbours overlap by a
    // quarter of an hour. Ids count down from 20000, which gives the latest visit the highest one.
    const start_date = world.clock.time((-index / 4) * HOUR_MS - HOUR_MS)
    const end_date = world.clock.time((-index / 4) * HOUR_MS - HOUR_MS / 2)
    stored.put({
      id: VISITS - index,
      ...newVisit({ user_id, team_id, start_date, created_at: start_date }),
      name: `Visit ${VISITS - index}`,
      patient_id: 1 + ((index * 7) % PATIENTS),
      visit_type: 'in_person',
      status: 'completed',
      end_date,
      completed_at: end_date,
      duration: 1_800,
      transcription_pipeline: 'realtime',
    })
  }
}

function templates(world: World, { id: user_id, team_id, created_at }: StoredUser): void {
  const stored = world.collection('note_templates')
  // Section ids are ten times the template id plus 0 to 3, so they can't collide: template 101 has
  // 1010 to 1013, template 102 starts at 1020.
  for (let id = 101; id <= 100 + TEMPLATES; id += 1)
    stored.put({
      id,
      name: `Template ${id - 100}`,
      description: null,
      scope: 'personal',
      user_id,
      team_id,
      sections: ['Subjective', 'Objective', 'Assessment', 'Plan'].map((name, index) => ({
        id: id * 10 + index,
        name,
        instructions: null,
        sort_order: index + 1,
      })),
      created_at,
      updated_at: created_at,
    })
}

/** Chat 1 holds 300 messages, every tenth answer with a chart. */
function chats(world: World, user: StoredUser): void {
  for (let id = 1; id <= CHATS; id += 1) {
    const created_at = world.clock.time(-id * HOUR_MS)
    // Even chats belong to the patient with the same id, which exists as long as there are no more
    // chats than patients. Odd ones, chat 1 among them, have no patient.
    const patient_id = id % 2 === 0 ? id : null
    const given = {
      user_id: user.id,
      team_id: user.team_id,
      patient_id,
      created_at,
      last_message_at: created_at,
    }
    const chat = world.collection('chats').put({ id, ...newChat({ ...given, title: `Chat ${id}` }) })
    // Storing the messages waits for this call, which keeps the loop over 1000 chats cheap. Both
    // answers are worked out once and reused for every turn.
    chat.recall = () => {
      const text = 'What can you help me with?'
      const asked = { world, user, chat, text, attachments: [], timezone: 'UTC', evidence: false }
      const plain = quickAnswerTo({ ...asked, words: [], depth: 'quick' })
      const drawn = quickAnswerTo({ ...asked, words: ['chart'], depth: 'quick' })
      const turns = id === 1 ? MESSAGES / 2 : 1
      for (let turn = 0; turn < turns; turn += 1) {
        const question = newMessage({ chat_id: id, role: 'user', content: text, created_at })
        world.collection('chat_messages').add(question)
        // Turns 9, 19 and so on to 149 draw a chart, 15 of the 150 in chat 1; a chat with one turn
        // gets the plain answer. All messages carry the chat's own time, so time alone doesn't
        // order them.
        storeTurn(world, chat, turn % 10 === 9 ? drawn : plain, { created_at })
      }
    }
  }
}
