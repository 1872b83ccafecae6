/*
 * Works out whether colours are dark from the chosen source, and asks the shared system state only
 * while that source is 'system'. Changing either one emits 'updated'.
 */
import { EventEmitter } from 'node:events'
import type { NativeTheme } from 'electron'
import { addControls } from './controls.ts'
import { system } from './system.ts'
import type { StandsFor } from './stands-for.ts'

class Appearance extends EventEmitter implements StandsFor<NativeTheme> {
  #source: 'system' | 'light' | 'dark' = 'system'

  get themeSource() {
    return this.#source
  }

  set themeSource(source) {
    this.#source = source
    this.emit('updated')
  }

  get shouldUseDarkColors(): boolean {
    return this.#source === 'system' ? system.isDark : this.#source === 'dark'
  }
}

export const nativeTheme = new Appearance().setMaxListeners(0)

addControls('appearance', {
  setDark: (isDark: boolean) => {
    system.isDark = isDark
    // Sent even while the source is fixed, when shouldUseDarkColors stays as it was.
    nativeTheme.emit('updated')
  },
})
