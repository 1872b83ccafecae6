import { execFileSync } from 'node:child_process'
import { readFileSync, writeFileSync } from 'node:fs'
import { basename, dirname, join, resolve } from 'node:path'
import { addToWindowsList, archiveName } from './release-lists.ts'
import { feedPath, namesOf, type Release } from './release.ts'
import { tool } from './tools.ts'

/** The application as it is, for whoever can't run an installer. */
export function writeWindowsCopy(program: string, release: Release, folder: string) {
  const archive = resolve(folder, archiveName(release))
  const options = { cwd: dirname(program), stdio: 'inherit' } as const
  const { SystemRoot } = process.env
  // Windows' own `tar` writes such archives; one that stands before it in the path may not.
  const [command, format] = SystemRoot ? [join(SystemRoot, 'System32/tar.exe'), '-acf'] : ['zip', '-qr']
  execFileSync(command, [format, archive, basename(program)], options)
}

/** The installer, the package that installed copies update from, and their list. */
export async function writeWindowsInstaller(program: string, icon: string, release: Release, folder: string) {
  const { version, channel, updateSite } = release
  const { application, installer } = namesOf(channel)
  await tool('electron-winstaller').createWindowsInstaller({
    appDirectory: program,
    outputDirectory: folder,
    name: installer,
    title: application,
    authors: application,
    description: application,
    version,
    exe: `${application}.exe`,
    setupExe: `${application} Setup.exe`,
    setupIcon: icon,
    noMsi: true,
    ...(updateSite && { iconUrl: `${updateSite}/icon.ico` }),
  })
  if (!updateSite) return
  const list = join(folder, 'RELEASES')
  const published = await readPublishedList(`${updateSite}/${feedPath(release)}/RELEASES`)
  writeFileSync(list, addToWindowsList(published, readFileSync(list, 'utf8')))
}

async function readPublishedList(address: string): Promise<string> {
  const answer = await fetch(address)
  if (answer.ok) return answer.text()
  if (answer.status === 404) return '' // the first release
  throw new Error(`The list of earlier releases could not be read: ${address} answered ${answer.status}.`)
}
