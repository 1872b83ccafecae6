/*
 * Asks an update feed for a release, downloads it and, on request, records its version and
 * restarts the application. The feed has to be set first, and quitAndInstall needs a finished
 * download. Progress is told through events alone, and a check that fails on the way ends in
 * `error`.
 */
import { EventEmitter } from 'node:events'
import type { AutoUpdater, FeedURLOptions } from 'electron'
import { app } from './app.ts'
import { addControls } from './controls.ts'
import { writeInstalledVersion } from './installed-version.ts'
import type { StandsFor } from './stands-for.ts'

type Release = { version: string; name: string; url: string }
type MacReleases = { currentRelease: string; releases: { version: string; updateTo: Release }[] }

/** Follows the feed as the real ones do: what is newer is fetched at once, and installed when asked. */
class UpdateClient extends EventEmitter implements StandsFor<AutoUpdater> {
  #feed: FeedURLOptions = { url: '' }
  #downloaded: Release | undefined

  setFeedURL = (feed: FeedURLOptions) => void (this.#feed = feed)
  getFeedURL = () => this.#feed.url
  /**
   * Returns at once. Keep a listener for `error`, as an EventEmitter throws that event's error
   * where nobody listens.
   */
  checkForUpdates = () => void this.#check().catch((error: unknown) => this.emit('error', error))

  quitAndInstall = () => {
    if (!this.#downloaded) {
      this.emit('error', new Error("No update available, can't quit and install"))
      return
    }
    writeInstalledVersion(this.#downloaded.version)
    app.relaunch()
    app.quit()
  }

  async #check(): Promise<void> {
    this.emit('checking-for-update')
    const release = await this.#findNewer()
    if (!release) {
      this.emit('update-not-available')
      return
    }
    this.emit('update-available')
    // The bytes are read to the end and dropped. Waiting for them matters: a broken download
    // throws here, before the release counts as downloaded.
    await (await this.#fetch(release.url)).arrayBuffer()
    this.#downloaded = release
    this.emit('update-downloaded', {}, '', release.name, new Date(), release.url)
  }

  async #findNewer(): Promise<Release | undefined> {
    const isMac = this.#feed.serverType === 'json'
    const release = await (isMac ? this.#readMacList() : this.#readWindowsList())
    // Only equality is tested: with 1.5.0 running, a feed at 1.5.0 gives nothing, and a different
    // version is offered.
    return release?.version === app.getVersion() ? undefined : release
  }

  async #readMacList(): Promise<Release | undefined> {
    const list: MacReleases = await (await this.#fetch(this.#feed.url)).json()
    // The entry of the current release says what to update to. Without such an entry there is no
    // update.
    return list.releases.find(({ version }) => version === list.currentRelease)?.updateTo
  }

  /** One line a package, the newest last: its SHA-1, name and size. */
  async #readWindowsList(): Promise<Release | undefined> {
    const list = await (await this.#fetch(`${this.#feed.url}/RELEASES`)).text()
    // From a last line `ab12 app-1.5.0-full.nupkg 900` this takes the second field, and 1.5.0
    // becomes the version. An empty list gives an empty name, hence no release.
    const [, name = ''] = list.trim().split('\n').at(-1)?.split(' ') ?? []
    const version = /\d+\.\d+\.\d+/.exec(name)?.[0]
    return version ? { version, name, url: `${this.#feed.url}/${name}` } : undefined
  }

  async #fetch(url: string): Promise<Response> {
    const answer = await fetch(url, { headers: this.#feed.headers ?? {} })
    // fetch also resolves for a 404 or 500, so a bad status must be thrown to reach the `error`
    // event.
    if (!answer.ok) throw new Error(`Update check failed. Invalid response: ${answer.status}`)
    return answer
  }
}

export const autoUpdater = new UpdateClient()

addControls('updates', { tell: (event: string, ...values: unknown[]) => autoUpdater.emit(event, ...values) })
