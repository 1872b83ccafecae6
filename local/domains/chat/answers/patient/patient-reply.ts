/*
 * Picks the reply for a question about one patient and runs it. Small talk is tried first, then
 * the patterns in their order, and a search of the record takes what is left. isSearch goes
 * through the same choice without running a reply, so the two can't disagree.
 */
import type { PatientQuestion, Reply } from '../question.ts'
import { SMALL_TALK, smallTalk } from '../small-talk.ts'
import { files, fromHistory, identity, overview, readings } from './record-replies.ts'
import { search } from './search-reply.ts'
import { changes, followUp, lastSession } from './session-replies.ts'

/** The first pattern that fits a question has the reply. */
const REPLIES: [RegExp, Reply<PatientQuestion>][] = [
  [/\b(changed?|different|progress|compare|trend across)\b/i, changes],
  [/follow.?up|next (time|visit|session|steps?)|open (points|items)|to.?do|plan\b/i, followUp],
  [/\b(how old|age|born|birth(day)?)\b/i, identity],
  [
    /\b(last|latest|recent|previous)\b.*\b(session|visit|appointment|time|see|saw|seen)\b|\bsession\b.*summar/i,
    lastSession,
  ],
  [/blood pressure|readings?|measure|chart|graph/i, readings],
  [
    /medic(ation|ine)|\bdrugs?\b|tablets?|pills?|\bdos(e|age)s?\b|prescri/i,
    fromHistory('medications', 'medications', /\d ?m?g\b|tablet/i),
  ],
  [/allerg/i, fromHistory('allergies', 'allergies', /allerg/i)],
  [
    /condition|diagnos|problem list|chronic/i,
    fromHistory('chronic_conditions', 'conditions', /hypertens|diabet/i),
  ],
  [/surger|operation|operated/i, fromHistory('surgeries', 'surgeries', /surger|operation/i)],
  [/hospital/i, fromHistory('hospitalizations', 'hospital stays', /hospital/i)],
  [/referr|specialist/i, fromHistory('referrals', 'referrals', /refer/i)],
  [/\b(files?|documents?)\b/i, files],
  [/overview|history|summar|who is|brief me|tell me about|know about|prepare/i, overview],
]

/**
 * Order matters where several patterns fit: "What is the plan for her medication?" fits both the
 * plan and the medication pattern, and goes to followUp because that one stands earlier. A new
 * pattern placed too high takes questions from those below it.
 */
const replyTo = (text: string): Reply<PatientQuestion> | undefined =>
  (SMALL_TALK.test(text) && smallTalk) || REPLIES.find(([pattern]) => pattern.test(text))?.[1]

/** Whether the whole record has to be searched for an answer. */
export const isSearch = (text: string): boolean => !replyTo(text)

/**
 * Without a fitting reply, search gets the same question and the same answer.
 */
export const patientReply: Reply<PatientQuestion> = (asked, answer) =>
  (replyTo(asked.text) ?? search)(asked, answer)
