// Runs every benchmark, or those whose name holds a given word, one after the other on a quiet machine.
import { spawnSync } from 'node:child_process'
import { readdirSync } from 'node:fs'

const [word = ''] = process.argv.slice(2)
const files = readdirSync('tests/bench').filter((file) => file.endsWith('.ts') && file.includes(word))

const failed = files.filter((file) => {
  console.log(`\n— ${file.replace('.ts', '')}`)
  return spawnSync('tsx', [`tests/bench/${file}`], { stdio: 'inherit' }).status !== 0
})
if (failed.length > 0) {
  console.error(`\nSlower than the reference allows, or broken: ${failed.join(', ')}`)
  process.exitCode = 1
}
