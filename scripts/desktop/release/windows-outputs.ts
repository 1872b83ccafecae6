import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { addToWindowsList } from './release-lists.ts'
import { feedPath, namesOf, type Release } from './release.ts'
import { tool } from './tools.ts'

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
