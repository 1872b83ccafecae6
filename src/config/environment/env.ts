import type { Env } from './env-schema'

/** What `vite.config.ts` compiles into the pages. */
declare const BUILD_FACTS: { settings: Env | { problem: string }; version: string; buildId: string }

const { settings, version, buildId } = BUILD_FACTS

// A build that no deployment has asked for. Its pages don't start, and say why.
if ('problem' in settings) {
  globalThis.document?.body.append(settings.problem)
  throw new Error(settings.problem)
}

/** The settings that this build was made with, checked then: guests don't wait for it. */
export const env: Env = Object.freeze(settings)

/** The application version; the desktop application has the same. */
export const APP_VERSION = version

/** Stands in the deployed `/version.json` too, so that a page notices a newer build. */
export const BUILD_ID = buildId
