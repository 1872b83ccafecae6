/*
 * Turns a finished Mac application bundle into what is handed out: a zip with its update list, and
 * a disk image, both in the same folder. Each step is a blocking command that throws when it
 * fails, so a failed one stops the rest. The bundle has to be signed before, since both outputs
 * copy it as it stands.
 */
import { execFileSync } from 'node:child_process'
import { copyFileSync, mkdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { macReleaseList, archiveName } from './release-lists.ts'
import { namesOf, type Release } from './release.ts'

const run = (command: string, ...options: string[]) => execFileSync(command, options, { stdio: 'inherit' })

/** The archive and the list that installed copies update from. */
export function writeMacUpdate(bundle: string, release: Release, folder: string): void {
  run('ditto', '-c', '-k', '--sequesterRsrc', '--keepParent', bundle, join(folder, archiveName(release)))
  // Without a site the list would have no address to name, so only the zip is written.
  if (!release.updateSite) return
  writeFileSync(join(folder, 'RELEASES.json'), JSON.stringify(macReleaseList(release, new Date()), null, 2))
}

/** The disk image of a first installation. The usual Macs get the plain name. */
export function writeDiskImage(
  bundle: string,
  icon: string,
  { channel, arch }: Release,
  folder: string,
): void {
  const { application } = namesOf(channel)
  // For production, arm64 gives Halvend.dmg and x64 gives Halvend-x64.dmg.
  const name = arch === 'arm64' ? application : `${application}-${arch}`
  const contents = join(folder, 'image')
  const [draft, volume] = [join(folder, 'draft.dmg'), join(folder, 'volume')]
  rmSync(contents, { recursive: true, force: true })
  for (const path of [contents, volume]) mkdirSync(path, { recursive: true })
  run('ditto', bundle, join(contents, `${application}.app`))
  symlinkSync('/Applications', join(contents, 'Applications'))
  copyFileSync(icon, join(contents, '.VolumeIcon.icns'))
  // UDRW keeps the draft writable, which setting the icon flag needs; the ULFO image converted
  // from it is compressed and read-only.
  run('hdiutil', 'create', '-ov', '-volname', application, '-srcfolder', contents, '-format', 'UDRW', draft)
  // Only a mounted volume can be told to wear its icon.
  run('hdiutil', 'attach', draft, '-nobrowse', '-mountpoint', volume)
  run('SetFile', '-a', 'C', volume)
  run('hdiutil', 'detach', volume)
  run('hdiutil', 'convert', draft, '-ov', '-format', 'ULFO', '-o', join(folder, `${name}.dmg`))
  for (const path of [contents, volume, draft]) rmSync(path, { recursive: true })
}
