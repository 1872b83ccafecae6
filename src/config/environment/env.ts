import type { Env } from './env-schema'

/** What `vite.config.ts` compiles into the pages. */
declare const BUILD_FACTS: { settings: Env | { problem: string }; version: string; buildId: string }

const { settings, version, buildId } = BUILD_FACTS

// A build without valid settings is made all the same, on machines that only check it, but its pages don't start.
if ('problem' in settings) throw new Error(settings.problem)

/** The settings that this build was made with, checked then: guests don't wait for it. */
export const env: Env = Object.freeze(settings)

/** The application version; the desktop application has the same. */
export const APP_VERSION = version

/** Stands in the deployed `/version.json` too, so that a page notices a newer build. */
export const BUILD_ID = buildId
