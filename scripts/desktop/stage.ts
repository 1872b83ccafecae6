import { cpSync, rmSync, symlinkSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { buildDesktop, DESKTOP } from '../kept-builds.ts'

const ROOT = fileURLToPath(new URL('../..', import.meta.url))

/** An application folder to start from: the shell as it is now, and the files that it looks for beside itself. */
export async function stageApplication(folder: string): Promise<void> {
  if (!(await buildDesktop())) throw new Error('The desktop application could not be built.')
  rmSync(folder, { recursive: true, force: true })
  cpSync(join(ROOT, DESKTOP), folder, { recursive: true })
  for (const path of ['desktop/splash.html', 'desktop/build-resources']) {
    cpSync(join(ROOT, path), join(folder, path), { recursive: true })
  }
  symlinkSync(join(ROOT, 'dist'), join(folder, 'dist'), 'junction')
}
