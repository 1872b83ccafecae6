import { app } from 'electron'
import { loadEnvironment } from './environment'
import { handleInstallerEvent } from './installer-event'

// The entry imports this before anything else: other modules read their settings while they load.
if (handleInstallerEvent()) process.exit(0)
loadEnvironment(app.isPackaged ? process.resourcesPath : process.cwd())
