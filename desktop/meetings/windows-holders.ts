import { win32 } from 'node:path'
import type { InputHolder } from './records'

/** Windows writes down here who uses the microphone, and since when. */
export const MICROPHONE_CONSENT_KEY =
  'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion\\CapabilityAccessManager\\ConsentStore\\microphone'

const CONSENT_STORE = '\\consentstore\\microphone\\'
const DESKTOP_APPLICATIONS = 'nonpackaged'
const USE_TIME = /^\s+LastUsedTime(Start|Stop)\s+REG_QWORD\s+0x([\da-f]+)\s*$/i

/** Who holds the microphone now, from what `reg query` prints. */
export function parseMicrophoneConsentStore(output: string): InputHolder[] {
  return output.split(/^(?=HKEY_)/m).flatMap((entry) => {
    const [key = '', ...values] = entry.split(/\r?\n/)
    const holder = isInUse(values) ? toHolder(key.trim()) : null
    return holder ? [holder] : []
  })
}

/** The program has begun to use the microphone, and has not stopped. */
function isInUse(values: string[]) {
  const times = new Map<string, string>()
  for (const value of values) {
    const [, edge, time] = USE_TIME.exec(value) ?? []
    if (edge && time) times.set(edge.toLowerCase(), time)
  }
  const [start, stop] = [times.get('start'), times.get('stop')]
  return start !== undefined && !isZero(start) && stop !== undefined && isZero(stop)
}

const isZero = (hexDigits: string) => /^0+$/.test(hexDigits)

function toHolder(key: string): InputHolder | null {
  const storeAt = key.toLowerCase().indexOf(CONSENT_STORE)
  if (storeAt === -1) return null
  const [container, application, ...deeper] = key.slice(storeAt + CONSENT_STORE.length).split('\\')
  if (!container || deeper.length > 0) return null
  if (container.toLowerCase() !== DESKTOP_APPLICATIONS) {
    return application === undefined ? { bundleId: container, name: null, path: null } : null
  }
  if (!application) return null
  const path = application.replaceAll('#', '\\')
  return { bundleId: null, name: win32.basename(path), path }
}
