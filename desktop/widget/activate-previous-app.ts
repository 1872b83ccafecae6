import { execFile } from 'node:child_process'
import { resolveBuildResourcePath } from '../start-up/build-resources'

const ACTIVATE_TIMEOUT_MS = 1_200

/** On macOS: brings back the application that was in front before this one. False when that failed. */
export const activatePreviousApp = () =>
  new Promise<boolean>((resolve) => {
    const program = resolveBuildResourcePath('activate-previous-app')
    execFile(program, [`${process.pid}`], { timeout: ACTIVATE_TIMEOUT_MS }, (problem) => resolve(!problem))
  })
