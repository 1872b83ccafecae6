import { expect, test } from 'vitest'
import { readNoteGenerationStream } from './note-generation-stream'

async function read(wire: string, status = 200) {
  const heard: unknown[] = []
  const isDone = await readNoteGenerationStream(new Response(wire, { status }), {
    onToken: (token) => heard.push(token),
    onPersisted: (noteId) => heard.push({ noteId }),
    onError: (message, code) => heard.push({ message, code }),
  })
  return { heard, isDone }
}

test('tokens go on after an error, and frames that cannot be read are passed over', async () => {
  const wire = [
    'data: {"token":"Helen "}',
    'data: {"token":',
    'event: error\ndata: {"message":"Busy","code":"timeout"}',
    'event: error\ndata: broken',
    'event: persisted\ndata: {"noteId":"7"}',
    'data: {"token":"slept."}',
    'event: persisted\ndata: {"noteId":7}',
  ]
  const heard = [
    'Helen ',
    { message: 'Busy', code: 'timeout' },
    { message: 'Unknown streaming error', code: undefined },
    'slept.',
    { noteId: 7 },
  ]
  expect(await read(`${wire.join('\n\n')}\n\n`)).toEqual({ heard, isDone: false })
  expect(await read(`${wire.join('\n\n')}\n\ndata: [DONE]\n\n`)).toEqual({ heard, isDone: true })
})

test('a refused request is a failure that names its status', async () => {
  await expect(read('{"error":{}}', 409)).rejects.toThrow('SSE request failed (409)')
})
