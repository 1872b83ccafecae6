import { EventEmitter } from 'node:events'
import type { FeedURLOptions } from 'electron'
import { app } from './app.ts'
import { addControls } from './controls.ts'
import { writeInstalledVersion } from './installed-version.ts'

type Release = { version: string; updateTo: { name: string; url: string } }
type ReleaseList = { currentRelease: string; releases: Release[] }

/** Follows the feed as the one of macOS does: what is newer is fetched at once, and installed when asked. */
class UpdateClient extends EventEmitter {
  #feed: FeedURLOptions = { url: '' }
  #downloaded: Release | undefined

  setFeedURL = (feed: FeedURLOptions) => void (this.#feed = feed)
  getFeedURL = () => this.#feed.url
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
    await (await this.#fetch(release.updateTo.url)).arrayBuffer()
    this.#downloaded = release
    this.emit('update-downloaded', {}, '', release.updateTo.name, new Date(), release.updateTo.url)
  }

  async #findNewer(): Promise<Release | undefined> {
    const answer = await this.#fetch(this.#feed.url)
    const { currentRelease, releases }: ReleaseList = await answer.json()
    return currentRelease === app.getVersion()
      ? undefined
      : releases.find(({ version }) => version === currentRelease)
  }

  async #fetch(url: string): Promise<Response> {
    const answer = await fetch(url, { headers: this.#feed.headers ?? {} })
    if (!answer.ok) throw new Error(`Update check failed. Invalid response: ${answer.status}`)
    return answer
  }
}

export const autoUpdater = new UpdateClient()

addControls('updates', { tell: (event: string, ...values: unknown[]) => autoUpdater.emit(event, ...values) })
