import { app, dialog } from 'electron'
import { isAppQuitting, markAppQuitting, quitApp } from '../quitting/app-lifecycle'
import { createQuitting } from '../quitting/quitting'
import { getSessionMode, isAudioUploadPending, isSessionInProgress } from '../session/session-state'
import { getMainWindow } from './main-window-keeper'

/** What the shell has once for as long as it runs. */

export const quitting = createQuitting({
  platform: process.platform,
  app,
  dialog,
  lifecycle: { isAppQuitting, markAppQuitting, quitApp },
  getMainWindow,
  getAtRisk() {
    if (isSessionInProgress(getSessionMode())) return 'recording'
    return isAudioUploadPending() ? 'upload' : null
  },
})
