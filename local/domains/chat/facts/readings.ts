import type { World } from '../../../core/world/world.ts'
import type { StoredPatient } from '../../patient/stored.ts'
import type { Column, Row } from '../message.ts'
import type { Source } from './fact.ts'
import { filesOf, fileSource, plainTextOf } from './files.ts'

/** Measurements that somebody wrote into a table. */
export type Readings = { title: string; x_key: string; series: Column[]; data: Row[]; source: Source }

export function readingsOf(world: World, patient: StoredPatient): Readings | undefined {
  for (const file of filesOf(world, patient)) {
    const text = file.name.endsWith('.csv') ? plainTextOf(world, file) : undefined
    const [head = '', ...lines] = text?.trim().split('\n') ?? []
    const [x_key = '', ...keys] = head.split(',')
    if (keys.length === 0 || lines.length < 2) continue
    const data = lines.map((line) => {
      const [x = '', ...values] = line.split(',')
      return { [x_key]: x, ...Object.fromEntries(keys.map((key, index) => [key, Number(values[index])])) }
    })
    const series = keys.map((key) => ({ key, label: key.charAt(0).toUpperCase() + key.slice(1) }))
    return { title: file.name.replace(/\.csv$/, ''), x_key, series, data, source: fileSource(file) }
  }
  return undefined
}

/** Smallest, largest and mean of one column. */
export function spread(data: Row[], key: string) {
  const values = data.map((row) => Number(row[key]))
  const mean = Math.round(values.reduce((sum, value) => sum + value, 0) / values.length)
  return { lowest: Math.min(...values), highest: Math.max(...values), mean }
}
