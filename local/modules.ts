import type { Module } from './core/server/module.ts'
import { accountService } from './domains/account-service.ts'
import { agreements } from './domains/agreements.ts'
import { app } from './domains/app.ts'
import { assistantClients } from './domains/assistant-clients.ts'
import { audio } from './domains/audio.ts'
import { chats } from './domains/chats.ts'
import { connectors } from './domains/connectors.ts'
import { dictation } from './domains/dictation.ts'
import { drivePicker } from './domains/drive-picker.ts'
import { feedback } from './domains/feedback.ts'
import { googleCalendar } from './domains/google-calendar.ts'
import { noteTemplates } from './domains/note-templates.ts'
import { notes } from './domains/notes.ts'
import { patientFiles } from './domains/patient-files.ts'
import { patients } from './domains/patients.ts'
import { projects } from './domains/projects.ts'
import { push } from './domains/push.ts'
import { quillmere } from './domains/quillmere.ts'
import { referrals } from './domains/referrals.ts'
import { signIn } from './domains/sign-in.ts'
import { teamInvitations } from './domains/team-invitations.ts'
import { teams } from './domains/teams.ts'
import { user } from './domains/user.ts'
import { visits } from './domains/visits.ts'
import { assistantSignIn } from './outside/assistant-sign-in.ts'
import { collector } from './outside/collector.ts'
import { consent } from './outside/consent.ts'
import { partners } from './outside/partners.ts'
import { peoplePage } from './outside/people-page.ts'
import { site } from './outside/site.ts'
import { speech } from './outside/speech.ts'
import { standInScripts } from './outside/stand-in-scripts.ts'
import { storage } from './outside/storage.ts'
import { updates } from './outside/updates.ts'

/** Everything that the port serves. Where two paths fit a call, the first one answers. */
export const MODULES: Module[] = [
  accountService,
  signIn,
  quillmere,
  app,
  user,
  agreements,
  dictation,
  feedback,
  push,
  referrals,
  visits,
  audio,
  notes,
  noteTemplates,
  patients,
  patientFiles,
  projects,
  chats,
  googleCalendar,
  drivePicker,
  connectors,
  teams,
  teamInvitations,
  assistantClients,
  assistantSignIn,
  speech,
  storage,
  consent,
  standInScripts,
  partners,
  site,
  updates,
  collector,
  peoplePage,
]
