import { parseBuildSettings } from './env-schema'

/** What `vite.config.ts` compiles into the pages. */
declare const BUILD_FACTS: { settings: Record<string, string>; version: string; buildId: string }

const { settings, version, buildId } = BUILD_FACTS

/** The settings that this build was made with. */
export const env = parseBuildSettings(settings)

/** The application version; the desktop application has the same. */
export const APP_VERSION = version

/** Stands in the deployed `/version.json` too, so that a page notices a newer build. */
export const BUILD_ID = buildId
