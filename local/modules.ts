import type { Module } from './core/module.ts'
import { app } from './domains/app.ts'
import { audio } from './domains/audio.ts'
import { chats } from './domains/chats.ts'
import { noteTemplates } from './domains/note-templates.ts'
import { notes } from './domains/notes.ts'
import { patientFiles } from './domains/patient-files.ts'
import { patients } from './domains/patients.ts'
import { projects } from './domains/projects.ts'
import { signIn } from './domains/sign-in.ts'
import { user } from './domains/user.ts'
import { visits } from './domains/visits.ts'
import { speech } from './outside/speech.ts'
import { storage } from './outside/storage.ts'

export const MODULES: Module[] = [
  signIn,
  app,
  user,
  visits,
  audio,
  notes,
  noteTemplates,
  patients,
  patientFiles,
  projects,
  chats,
  speech,
  storage,
]
