// The application's own process: the shell as it was built, with this folder in place of the desktop platform.
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { app } from './app.ts'
import { plugInCalls } from './calls.ts'
import { answerControls, report } from './controls.ts'
import { plugInKeyboard } from './keyboard-hook.ts'
import { readOptions } from './options.ts'

const options = readOptions()
const { folder, home, platform } = options

plugInKeyboard(options)
Object.defineProperty(process, 'platform', { value: platform })

plugInCalls({ folder, home })
answerControls()
// Whoever started it has gone.
process.once('disconnect', app.exit)

await import(pathToFileURL(join(folder, 'desktop/build/main.js')).href)
await app.start()
report('ready')
