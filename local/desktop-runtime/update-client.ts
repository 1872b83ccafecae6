import { EventEmitter } from 'node:events'
import { addControls, report } from './controls.ts'
import { app } from './app.ts'

/** Finds what a journey offers it. */
class UpdateClient extends EventEmitter {
  #feed = ''

  setFeedURL = ({ url }: { url: string }) => void (this.#feed = url)
  getFeedURL = () => this.#feed
  checkForUpdates = () => {
    this.emit('checking-for-update')
    report('update-check', this.#feed)
  }
  quitAndInstall = () => {
    report('update-installed')
    app.relaunch()
    app.quit()
  }
}

export const autoUpdater = new UpdateClient()

addControls('updates', { tell: (event: string, ...values: unknown[]) => autoUpdater.emit(event, ...values) })
