// Stands in for the Drive picker: a dialog with a dozen files. Picked ones are shared with the services.
{
  const { origin, drive } = globalThis.localStandIns

  class DocsView {
    fileIds = []
    query = ''
    setFileIds(ids) {
      this.fileIds = ids.split(',').filter(Boolean)
      return this
    }
    setQuery(query) {
      this.query = query
      return this
    }
    setIncludeFolders() {
      return this
    }
    setMimeTypes() {
      return this
    }
    files() {
      const words = this.query.toLowerCase()
      const offered = this.fileIds.length > 0 ? drive.filter(({ id }) => this.fileIds.includes(id)) : drive
      const found = offered.filter(({ name }) => name.toLowerCase().includes(words))
      return found.length > 0 ? found : offered
    }
  }

  class Picker {
    constructor(settings) {
      this.settings = settings
    }
    setVisible(isVisible) {
      this.dialog?.remove()
      if (!isVisible) return
      this.dialog = this.draw()
      document.body.append(this.dialog)
      this.dialog.showModal()
      this.settings.callback({ action: 'loaded' })
    }
    isVisible() {
      return Boolean(this.dialog?.isConnected)
    }
    dispose() {
      this.dialog?.remove()
    }
    draw() {
      const dialog = document.createElement('dialog')
      dialog.setAttribute('aria-label', 'Google Drive')
      for (const file of this.settings.view.files()) {
        const label = document.createElement('label')
        label.style.display = 'block'
        const box = document.createElement('input')
        box.type = this.settings.features.includes('multiselectEnabled') ? 'checkbox' : 'radio'
        box.name = 'file'
        box.value = file.id
        label.append(box, ` ${file.name}`)
        dialog.append(label)
      }
      const chosen = () => [...dialog.querySelectorAll('input:checked')].map(({ value }) => value)
      dialog.append(
        this.button('Select', () => this.pick(chosen())),
        this.button('Cancel', () => this.end({ action: 'cancel' })),
        this.button('Fail', () => this.end({ action: 'error' })),
      )
      dialog.addEventListener('cancel', () => this.end({ action: 'cancel' }))
      return dialog
    }
    button(text, act) {
      const button = document.createElement('button')
      button.type = 'button'
      button.textContent = text
      button.addEventListener('click', act)
      return button
    }
    async pick(ids) {
      await fetch(`${origin}/stand-ins/picked`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ access_token: this.settings.token, ids }),
      })
      const docs = drive.filter(({ id }) => ids.includes(id)).map(({ id, name }) => ({ id, name }))
      this.end({ action: 'picked', docs })
    }
    end(answer) {
      this.dialog?.remove()
      this.settings.callback(answer)
    }
  }

  class PickerBuilder {
    settings = { view: new DocsView(), features: [], callback: () => {} }
    with(given) {
      Object.assign(this.settings, given)
      return this
    }
    addView(view) {
      return this.with({ view })
    }
    setOAuthToken(token) {
      return this.with({ token })
    }
    setDeveloperKey(developerKey) {
      return this.with({ developerKey })
    }
    setAppId(appId) {
      return this.with({ appId })
    }
    setOrigin() {
      return this
    }
    enableFeature(feature) {
      return this.with({ features: [...this.settings.features, feature] })
    }
    setCallback(callback) {
      return this.with({ callback })
    }
    build() {
      return new Picker(this.settings)
    }
  }

  const picker = {
    DocsView,
    PickerBuilder,
    Action: { LOADED: 'loaded', PICKED: 'picked', CANCEL: 'cancel', ERROR: 'error' },
    Feature: { MULTISELECT_ENABLED: 'multiselectEnabled' },
    Response: { ACTION: 'action', DOCUMENTS: 'docs' },
    Document: { ID: 'id', NAME: 'name' },
    ViewId: { DOCS: 'all' },
  }

  // Each module is a download of its own. Whoever gives a mere function never hears that it has failed.
  globalThis.gapi = {
    load: (module, then) => {
      const { callback, onerror } = typeof then === 'function' ? { callback: then } : then
      fetch(`${origin}/stand-ins/modules/${module}`).then(
        () => {
          globalThis.google = { ...globalThis.google, picker }
          callback()
        },
        () => onerror?.(),
      )
    },
  }
}
