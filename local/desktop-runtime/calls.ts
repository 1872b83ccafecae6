import { chmodSync, existsSync, mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { MICROPHONE_CONSENT_KEY } from '../../desktop/meetings/windows-holders.ts'
import { CAPTURE_PROGRAM } from '../../desktop/system-audio/capture-program.ts'
import { addControls } from './controls.ts'

const stateFile = (name: string) => join(process.env.DESKTOP_CALLS ?? '', name)

/** Whether the computer plays the other side of a call. */
export const isSoundOn = () => existsSync(stateFile('sound'))

/** What the small programs print by which the shell notices a call, for each system. */
const SIGNS: Partial<Record<NodeJS.Platform, (app: string) => Partial<Record<string, string>>>> = {
  darwin: (app) =>
    app === 'Zoom' ? { zoom: '' } : { listeners: JSON.stringify([{ bundleId: app, name: app, path: null }]) },
  win32: (app) => {
    const key = `${MICROPHONE_CONSENT_KEY}\\NonPackaged\\C:#Programs#${app}.exe`
    const times = ['Start    REG_QWORD    0x1dc3f0a', 'Stop    REG_QWORD    0x0']
    return {
      microphone: [
        key.replace('HKCU', 'HKEY_CURRENT_USER'),
        ...times.map((time) => `    LastUsedTime${time}`),
      ].join('\r\n'),
      programs: `"${app}.exe","4711","Console","1","94,212 K"\r\n`,
    }
  },
}

/**
 * Calls in other applications. The programs by which the shell notices and hears them are small scripts here, which read
 * from one folder what is going on.
 */
export function plugInCalls({ folder, home }: { folder: string; home: string }): void {
  const state = join(home, 'calls')
  mkdirSync(state, { recursive: true })
  process.env.DESKTOP_CALLS = state
  process.env.PATH = [state, process.env.PATH].join(delimiter)

  const resources = join(folder, 'desktop/build-resources')
  writeProgram(join(state, 'pgrep'), 'test -e "$DESKTOP_CALLS/zoom"')
  writeProgram(join(state, 'reg'), 'cat "$DESKTOP_CALLS/microphone"')
  writeProgram(join(state, 'tasklist'), 'cat "$DESKTOP_CALLS/programs"')
  writeProgram(join(resources, 'audio-input-processes'), 'cat "$DESKTOP_CALLS/listeners"')
  const sound = join(import.meta.dirname, 'system-audio-capture.js')
  writeProgram(join(resources, CAPTURE_PROGRAM), `exec "${process.execPath}" "${sound}"`)

  const end = () => {
    for (const file of ['zoom', 'listeners', 'microphone', 'programs', 'sound'])
      rmSync(stateFile(file), { force: true })
  }
  end()
  addControls('calls', {
    begin(app: string) {
      const signs = SIGNS[process.platform]?.(app) ?? {}
      for (const [file, text] of Object.entries({ ...signs, sound: '' })) writeFileSync(stateFile(file), text)
    },
    end,
  })
}

function writeProgram(file: string, command: string) {
  writeFileSync(file, `#!/bin/sh\n${command}\n`)
  chmodSync(file, 0o755)
}
