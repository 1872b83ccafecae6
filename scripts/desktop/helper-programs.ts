// Compiles the application's macOS helper programs, each for both processors.
import { execFileSync } from 'node:child_process'
import { existsSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const FOLDER = fileURLToPath(new URL('../../desktop/build-resources', import.meta.url))
const PROGRAMS = ['audio-input-processes', 'activate-previous-app', 'system-audio-capture']
const PROCESSORS = ['arm64', 'x86_64']
const LOWEST_SYSTEM = '12.0'
const FRAMEWORKS = ['AppKit', 'AVFoundation', 'CoreAudio'].flatMap((name) => ['-framework', name])

if (process.platform === 'darwin') PROGRAMS.forEach(compile)
else console.log('The helper programs are made on macOS only.')

function compile(name: string): void {
  const program = join(FOLDER, name)
  const source = `${program}.m`
  if (existsSync(program) && statSync(program).mtimeMs >= statSync(source).mtimeMs) return
  const parts = PROCESSORS.map((processor) => {
    const part = `${program}-${processor}`
    const target = ['-arch', processor, `-mmacosx-version-min=${LOWEST_SYSTEM}`]
    execFileSync('clang', ['-O2', '-fobjc-arc', ...target, ...FRAMEWORKS, source, '-o', part])
    return part
  })
  execFileSync('lipo', ['-create', ...parts, '-output', program])
  for (const part of parts) rmSync(part)
}
