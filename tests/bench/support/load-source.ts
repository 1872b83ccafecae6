import { runnerImport } from 'vite'
import viteConfig from '../../../vite.config.ts'

/** Loads a module of the pages with the settings and the path names that their build gives them. */
export async function loadSource<Module>(path: string): Promise<Module> {
  const { module } = await runnerImport<Module>(path, viteConfig)
  return module
}
