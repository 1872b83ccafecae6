import { chmodSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test, vi } from 'vitest'
import { captureProgramAt } from './capture-program'

const folder = mkdtempSync(join(tmpdir(), 'capture-'))
afterAll(() => rmSync(folder, { recursive: true }))

/** A program that writes so many bytes, and then does something. */
function run({ bytes, next }: { bytes: number; next: string }) {
  const file = join(folder, `program-${bytes}`)
  writeFileSync(file, `#!/bin/sh\nhead -c ${bytes} /dev/zero\n${next}\n`)
  chmodSync(file, 0o755)
  const chunks: number[] = []
  const onError = vi.fn()
  const program = captureProgramAt(file)({ onChunk: ({ length }) => void chunks.push(length), onError })
  return { program, chunks, onError }
}

test('sound comes in pieces of a tenth of a second until the program is ended', async () => {
  const { program, chunks, onError } = run({ bytes: 10_000, next: 'exec sleep 60' })
  await program.started
  await vi.waitFor(() => expect(chunks).toEqual([3_200, 3_200, 3_200]))
  await program.stop()
  expect(onError).not.toHaveBeenCalled()
})

test('a program that ends by itself says why', async () => {
  const { program, onError } = run({ bytes: 3_200, next: 'echo "no output device" >&2; exit 1' })
  await program.started
  await vi.waitFor(() => expect(onError).toHaveBeenCalledExactlyOnceWith('no output device'))
  await program.stop()
})

test('a program that never hears fails to start, as does one that is not there', async () => {
  await expect(run({ bytes: 0, next: 'echo refused >&2' }).program.started).rejects.toThrow('refused')
  const missing = captureProgramAt(join(folder, 'missing'))({ onChunk: () => {}, onError: () => {} })
  await expect(missing.started).rejects.toThrow('ENOENT')
  await missing.stop()
})
