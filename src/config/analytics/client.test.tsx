import { afterEach, expect, test, vi } from 'vitest'

const pageAddress = window.location.href

afterEach(() => {
  vi.unstubAllGlobals()
  history.replaceState(null, '', pageAddress)
})

test('a replay shows the screen without a word about the patient', async () => {
  const sent = listenToTheWire()
  history.replaceState(null, '', '/reset-password?token=SECRET&email=ana.lopez@example.com')
  document.body.innerHTML = `<main aria-label="Ana López">
    <button title="Open Ana López">Delete patient</button>
    <p>Ana López was added to the care team.</p>
    <input value="Ana López"><a href="/visits/7?token=SECRET">Ana López</a>
    <a href="mailto:ana.lopez@example.com">Write</a><a href="tel:+34911234567">Call</a>
    <a href="https://portal.example/records/ana-lopez">Portal</a><input type="file">
  </main>`

  // The library keeps the `fetch` that it finds when it loads.
  const { startProductAnalytics } = await import('./client')
  await import('posthog-js/dist/posthog-recorder')
  const client = startProductAnalytics('phc_test')
  client.startSessionRecording()
  await vi.waitFor(() => expect(client.sessionRecordingStarted()).toBe(true))
  client.capture('page_view')
  // The recorder sends nothing until somebody uses the page.
  document.querySelector('button')?.click()
  chooseFile('Ana López.pdf')
  await vi.waitFor(() => expect(sent.join()).toContain('$snapshot'))

  const everything = sent.join('\n')
  expect(everything).toContain('Delete patient')
  expect(everything).toContain('*** ***** was added to the care team.')
  expect(everything).toContain('/visits/:id')
  expect(everything.match(/Ana|López|SECRET|example\.com|portal\.example|34911234567/gi)).toBeNull()
})

function chooseFile(name: string) {
  const input = document.querySelector<HTMLInputElement>('input[type=file]')
  const chosen = new DataTransfer()
  chosen.items.add(new File(['%PDF'], name))
  if (input) input.files = chosen.files
  for (const event of ['input', 'change']) input?.dispatchEvent(new Event(event, { bubbles: true }))
}

/** Everything that the page sends, unpacked. */
function listenToTheWire() {
  const sent: string[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit = {}) => {
    if (address.includes('/config')) return Response.json({ sessionRecording: { endpoint: '/s/' } })
    const text = typeof body === 'string' ? body : await unpack(body ?? '')
    sent.push(address, await unpackInside(text))
    return Response.json({ status: 1 })
  })
  return sent
}

const unpack = (packed: BodyInit) =>
  new Response(new Response(packed).body?.pipeThrough(new DecompressionStream('gzip'))).text()

/** A recorder packs the picture of the page once more, into a text of bytes. */
async function unpackInside(json: string) {
  const packed: string[] = []
  const rest = JSON.stringify(JSON.parse(json), (_, value: unknown) => {
    if (typeof value !== 'string' || !value.startsWith('\u001f\u008b')) return value
    packed.push(value)
    return ''
  })
  const bytes = packed.map((text) => Uint8Array.from(text, (character) => character.charCodeAt(0)))
  return [rest, ...(await Promise.all(bytes.map(unpack)))].join('\n')
}
