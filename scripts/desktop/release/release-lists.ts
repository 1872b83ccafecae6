import { namesOf, feedPath, type Release } from './release.ts'

/** A name of its own for each version: a copy kept under way would otherwise be served for the next one. */
export const archiveName = ({ channel, platform, arch, version }: Release) =>
  `${namesOf(channel)
    .application.replaceAll(/[ ()]+/g, '-')
    .replace(/-$/, '')}-${platform}-${arch}-${version}.zip`

/** What installed Macs read: the newest version, and where its archive lies. */
export function macReleaseList(release: Release, publishedAt: Date) {
  const { version, updateSite } = release
  const url = `${updateSite}/${feedPath(release)}/${archiveName(release)}`
  return {
    currentRelease: version,
    releases: [
      { version, updateTo: { version, name: version, notes: '', pub_date: publishedAt.toISOString(), url } },
    ],
  }
}

/** Each Windows release adds its packages to the list of those before it, newest last. */
export function addToWindowsList(published: string, added: string): string {
  const fileOf = (line: string) => line.split(' ')[1]
  const lines = added.trim().split(/\r?\n/)
  const again = new Set(lines.map(fileOf))
  const before = published.split(/\r?\n/).filter((line) => line.trim() && !again.has(fileOf(line)))
  return [...before, ...lines].join('\n')
}
