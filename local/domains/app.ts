import { z } from 'zod'
import type { Module } from '../core/server/module.ts'

export const app: Module = ({ api, world }) => {
  api.open.get('app-status', () => ({
    maintenance: world.settings.maintenance,
    message: world.settings.maintenance_message,
  }))

  api.open.get('version/desktop', (call) => {
    const { app_version } = call.query({ app_version: z.string().regex(/^\d+\.\d+\.\d+/) })
    const minimum_version = world.settings.minimum_version
    const isOld = compareVersions(app_version, minimum_version) < 0
    return { status: isOld ? 'update_required' : 'up_to_date', minimum_version }
  })
}

function compareVersions(a: string, b: string): number {
  return a.localeCompare(b, 'en', { numeric: true })
}
