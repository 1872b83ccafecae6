import type { TestProject } from 'vitest/node'
import '../src/config/testing/provided-to-tests.ts'
import { startServices } from './services.ts'

/** Runs the local services for the component tests. */
export async function setup({ provide }: TestProject) {
  const { world, close } = await startServices()
  provide('servicesAddress', world.origin)
  return close
}
