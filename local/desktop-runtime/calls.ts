import { chmodSync, mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { CAPTURE_PROGRAM } from '../../desktop/system-audio/capture-program.ts'
import { addControls } from './controls.ts'

/**
 * Calls in other applications. The programs by which the shell notices and hears them on a Mac are small scripts here,
 * which read from one folder what is going on.
 */
export function plugInCalls({ folder, home }: { folder: string; home: string }): void {
  const state = join(home, 'calls')
  mkdirSync(state, { recursive: true })
  process.env.DESKTOP_CALLS = state
  process.env.PATH = [state, process.env.PATH].join(delimiter)

  const resources = join(folder, 'desktop/build-resources')
  writeProgram(join(state, 'pgrep'), 'test -e "$DESKTOP_CALLS/zoom"')
  writeProgram(join(resources, 'audio-input-processes'), 'cat "$DESKTOP_CALLS/listeners"')
  const sound = join(import.meta.dirname, 'system-audio-capture.js')
  writeProgram(join(resources, CAPTURE_PROGRAM), `exec "${process.execPath}" "${sound}"`)

  const end = () => {
    for (const file of ['zoom', 'listeners', 'sound']) rmSync(join(state, file), { force: true })
  }
  end()
  addControls('calls', {
    begin(app: string) {
      writeFileSync(join(state, 'sound'), '')
      if (app === 'Zoom') writeFileSync(join(state, 'zoom'), '')
      else writeFileSync(join(state, 'listeners'), JSON.stringify([{ bundleId: app, name: app, path: null }]))
    },
    end,
  })
}

function writeProgram(file: string, command: string) {
  writeFileSync(file, `#!/bin/sh\n${command}\n`)
  chmodSync(file, 0o755)
}
