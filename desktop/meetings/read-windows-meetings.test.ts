import { expect, test } from 'vitest'
import { readWindowsMeetings } from './read-windows-meetings'

const STORE =
  'HKEY_CURRENT_USER\\Software\\Microsoft\\Windows\\CurrentVersion\\CapabilityAccessManager\\ConsentStore\\microphone'
const NOW = { start: '0x1db5a', stop: '0x0' }

/** An entry of `reg query`, which ends its lines as Windows does. */
const entry = (key: string, { start, stop }: { start?: string; stop?: string } = {}) =>
  [
    `${STORE}${key}`,
    '    Value    REG_SZ    Allow',
    ...(start ? [`    LastUsedTimeStart    REG_QWORD    ${start}`] : []),
    ...(stop ? [`    LastUsedTimeStop    REG_QWORD    ${stop}`] : []),
    '',
    '',
  ].join('\r\n')

const desktopApp = (path: string) => `\\NonPackaged\\${path.replaceAll('\\', '#')}`

const read = (entries: string[], images: string[] | null) =>
  readWindowsMeetings({
    runProbe: (tool) =>
      Promise.resolve(
        tool === 'reg'
          ? `\r\n${entries.join('')}`
          : (images?.map((image) => `"${image}","4711","Console","1","9,120 K"\r\n`).join('') ?? null),
      ),
    executablePath: 'C:\\Users\\Ada\\AppData\\Local\\halvend\\app-2.3.1\\Halvend.exe',
  })

test('who listens right now is in a meeting, under the name that people know', async () => {
  const entries = [
    entry(''),
    entry('\\MSTeams_8wekyb3d8bbwe', NOW),
    entry('\\Contoso.Softphone_x1y2z3', NOW),
    entry('\\Contoso.Softphone_x1y2z3\\deeper', NOW),
    entry('\\Microsoft.WindowsCamera_8wekyb3d8bbwe', NOW),
    entry('\\Stopped_1', { start: '0x1db5a', stop: '0x1db5b' }),
    entry('\\NeverUsed_1', { start: '0x000', stop: '0x0' }),
    entry('\\NoStop_1', { start: '0x1db5a' }),
    entry('\\NonPackaged', NOW),
    entry(desktopApp('C:\\Program Files\\Zoom\\bin\\Zoom.exe'), NOW),
    entry(desktopApp('D:\\Calls\\Doctolib.EXE'), NOW),
    entry(desktopApp('D:\\Calls\\loom.exe'), NOW),
  ]
  expect(await read(entries, ['Zoom.exe', 'doctolib.exe', 'Loom.exe'])).toEqual([
    { key: 'audio:msteams_8wekyb3d8bbwe', app: 'Microsoft Teams', kind: 'unknown' },
    { key: 'audio:contoso.softphone_x1y2z3', app: 'Contoso.Softphone', kind: 'unknown' },
    { key: 'audio:zoom.exe', app: 'Zoom', kind: 'unknown' },
    { key: 'audio:doctolib.exe', app: 'Doctolib', kind: 'unknown' },
  ])
})

test('the shell itself and programs that have gone hold nothing; without a list of programs, all count', async () => {
  const entries = [
    entry(desktopApp('C:\\Users\\Ada\\AppData\\Local\\halvend\\app-2.3.0\\helper.exe'), NOW),
    entry(desktopApp('E:\\portable\\halvend.exe'), NOW),
    entry(desktopApp('D:\\Crashed\\firefox.exe'), NOW),
  ]
  expect(await read(entries, ['helper.exe', 'halvend.exe'])).toEqual([])
  expect(await read(entries, null)).toEqual([{ key: 'audio:firefox.exe', app: 'Firefox', kind: 'unknown' }])
})
