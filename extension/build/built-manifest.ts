import manifest from '../manifest.json' with { type: 'json' }
import { callPages } from '../src/background/call/call-platforms.ts'

export type BuildOptions = {
  /** Only its pages may talk to the extension. */
  appOrigin: string
  /** The store gives each extension a key of its own, and refuses one that brings it along. */
  isForStore?: boolean
  /** In place of the product's name, to tell several builds apart in one browser. */
  name?: string | undefined
}

export function builtManifest({ appOrigin, isForStore = false, name = manifest.name }: BuildOptions) {
  const { key, ...published } = manifest
  return {
    ...published,
    ...(!isForStore && { key }),
    name,
    action: { ...manifest.action, default_title: name },
    externally_connectable: { matches: [`${appOrigin}/*`] },
    content_scripts: [{ matches: callPages(), js: ['call-card.js'], run_at: 'document_idle' }],
  }
}

export function filesOf(built: ReturnType<typeof builtManifest>): string[] {
  return [
    built.background.service_worker,
    built.action.default_popup,
    ...Object.values(built.icons),
    ...built.content_scripts.flatMap(({ js }) => js),
  ]
}
