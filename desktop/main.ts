import { app } from 'electron'

// One instance at a time: a second launch hands over to the first.
if (!app.requestSingleInstanceLock()) app.exit(0)
