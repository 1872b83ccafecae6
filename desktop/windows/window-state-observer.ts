/**
 * Keeps one yes-or-no answer about the focus. Events of the observed windows only prompt a fresh
 * reading through the callback given to the constructor, and subscribers hear of it only when that
 * reading differs from the stored one.
 */
type FocusEvents = {
  on(event: 'focus' | 'blur' | 'closed', listener: () => void): unknown
  once(event: 'ready-to-show', listener: () => void): unknown
}

/** Knows whether any window of the application has the focus, and tells when that changes. */
export class WindowStateObserver {
  /**
   * Until a first reading says true, listeners hear nothing, as false equals this start.
   */
  #hasFocusedWindow = false
  readonly #listeners = new Set<() => void>()
  readonly #readFocus: () => boolean

  constructor(readFocus: () => boolean) {
    this.#readFocus = readFocus
  }

  get hasFocusedWindow() {
    return this.#hasFocusedWindow
  }

  subscribe(listener: () => void): () => void {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  observeWindow(window: FocusEvents) {
    const update = () => this.#update()
    window.on('focus', update)
    window.on('blur', update)
    window.on('closed', update)
    window.once('ready-to-show', update)
  }

  #update() {
    const hasFocusedWindow = this.#readFocus()
    if (hasFocusedWindow === this.#hasFocusedWindow) return
    // Stored before the loop, so a listener that asks hasFocusedWindow gets the new answer.
    this.#hasFocusedWindow = hasFocusedWindow
    for (const listener of this.#listeners) listener()
  }
}
