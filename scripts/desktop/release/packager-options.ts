import { join } from 'node:path'
import { namesOf, type Release } from './release.ts'

type Folders = {
  /** Holds the shell and the pages, and nothing else. */
  application: string
  resources: string
  out: string
}

const SHIPPED_EVERYWHERE = [
  'desktop.env',
  'isotype.svg',
  'splash.html',
  'icon.ico',
  'trayTemplate.png',
  'trayTemplate@2x.png',
  'keyboard-hook',
]
/** Programs can't be started from inside the archive. */
const SHIPPED_ON_MACS = ['system-audio-capture', 'audio-input-processes', 'activate-previous-app']

export const shippedFiles = ({ platform }: Pick<Release, 'platform'>): string[] => [
  ...SHIPPED_EVERYWHERE,
  ...(platform === 'darwin' ? SHIPPED_ON_MACS : []),
]

export function packagerOptions(release: Release, folders: Folders) {
  const { version, platform, arch, scheme, channel } = release
  const { application, bundleId } = namesOf(channel)
  return {
    dir: folders.application,
    out: folders.out,
    overwrite: true,
    platform,
    arch,
    name: application,
    appVersion: version,
    buildVersion: version,
    appBundleId: bundleId,
    icon: join(folders.resources, platform === 'darwin' ? 'icon.icns' : 'icon.ico'),
    win32metadata: { CompanyName: application },
    // The system loads no program out of an archive.
    asar: { unpack: '*.node' },
    // The folder holds nothing else than what runs.
    prune: false,
    extraResource: shippedFiles(release).map((name) => join(folders.resources, name)),
    // An installed Mac application gets links only of the schemes that stand here.
    protocols: [{ name: application, schemes: [scheme] }],
    extendInfo: {
      NSMicrophoneUsageDescription: `${application} uses your microphone for voice mode and dictation, allowing you to chat comfortably.`,
      NSAudioCaptureUsageDescription: `${application} records system audio so it can transcribe the patient's side of a telehealth session.`,
    },
  }
}
