/** As much of Google's picker as is used here. */

interface DocsView {
  setFileIds: (ids: string) => DocsView
  setQuery: (query: string) => DocsView
}

interface Picker {
  setVisible: (isVisible: boolean) => void
  dispose: () => void
}

interface PickerAnswer {
  action: string
  docs?: { id: string; name: string }[]
}

interface PickerBuilder {
  addView: (view: DocsView) => PickerBuilder
  setOAuthToken: (token: string) => PickerBuilder
  setDeveloperKey: (key: string) => PickerBuilder
  setAppId: (id: string) => PickerBuilder
  enableFeature: (feature: string) => PickerBuilder
  setCallback: (callback: (answer: PickerAnswer) => void) => PickerBuilder
  build: () => Picker
}

export interface GooglePickerModule {
  DocsView: new () => DocsView
  PickerBuilder: new () => PickerBuilder
  Feature: { MULTISELECT_ENABLED: string }
}

interface ModuleRequest {
  callback: () => void
  onerror: () => void
  timeout: number
  ontimeout: () => void
}

declare global {
  interface Window {
    gapi?: { load: (module: 'picker', request: ModuleRequest) => void }
  }
}
