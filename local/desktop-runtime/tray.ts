/*
 * Keeps the tray item created last and lets the controls click it, read its menu and choose from
 * it. They find it through the static `shown`, which the constructor sets and `destroy` clears;
 * without an item they throw. A click only emits an event, and what follows is up to the
 * listeners.
 */
import { EventEmitter } from 'node:events'
import type { Tray as RealTray } from 'electron'
import { addControls } from './controls.ts'
import type { Menu } from './menu.ts'
import type { StandsFor } from './stands-for.ts'

export class Tray extends EventEmitter implements StandsFor<RealTray> {
  static shown: Tray | undefined
  menu: Menu | null = null
  #isDestroyed = false

  constructor() {
    super()
    Tray.shown = this
  }

  setContextMenu = (menu: Menu | null) => void (this.menu = menu)
  /**
   * Remembers the menu it is given, so that `read` and `choose` find it after a click. Called
   * without one, it keeps the current menu.
   */
  popUpContextMenu = (menu = this.menu) => void (this.menu = menu)
  setToolTip = () => {}
  setTitle = () => {}
  setImage = () => {}
  setPressedImage = () => {}
  setIgnoreDoubleClickEvents = () => {}
  getBounds = () => ({ x: 0, y: 0, width: 24, height: 24 })
  isDestroyed = () => this.#isDestroyed
  destroy = () => {
    this.#isDestroyed = true
    Tray.shown = undefined
  }
}

function shownTray(): Tray {
  if (!Tray.shown) throw new Error('There is no tray item.')
  return Tray.shown
}

/** A click opens the menu where the application has one for it, so read it after a click. */
addControls('tray', {
  click: () => shownTray().emit('click', {}, { x: 0, y: 0, width: 24, height: 24 }, { x: 0, y: 0 }),
  rightClick: () => shownTray().emit('right-click', {}, { x: 0, y: 0, width: 24, height: 24 }),
  read: () => shownTray().menu?.describe() ?? [],
  choose: (label: string) => shownTray().menu?.choose(label),
})
