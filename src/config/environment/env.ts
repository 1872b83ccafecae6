import type { Env } from './env-schema'

/** What `vite.config.ts` compiles into the pages. */
declare const BUILD_FACTS: { settings: Env; version: string; buildId: string }

const { settings, version, buildId } = BUILD_FACTS

/** The settings that this build was made with. They were checked then: no page starts with broken ones. */
export const env = Object.freeze(settings)

/** The application version; the desktop application has the same. */
export const APP_VERSION = version

/** Stands in the deployed `/version.json` too, so that a page notices a newer build. */
export const BUILD_ID = buildId
