import { join } from 'node:path'
import { app } from 'electron'

/** Helper programs, icons and settings that are shipped beside the shell. */
export const resolveBuildResourcePath = (fileName: string) =>
  app.isPackaged
    ? join(process.resourcesPath, fileName)
    : join(app.getAppPath(), 'desktop/build-resources', fileName)
