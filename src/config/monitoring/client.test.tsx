/*
 * Starts the real reporting library on a page full of made-up personal data, acts on that page as
 * a person would, and searches everything handed to the transport for leftovers. The order
 * matters: address and markup are in place before the library starts, and the transport can be
 * replaced only after `startErrorReporting` has created a client.
 */
import { captureException, getClient } from '@sentry/react'
import { afterEach, expect, test, vi } from 'vitest'
import { startErrorReporting } from './client'

/**
 * Read when the module loads, before the test moves the address, so that `afterEach` can put it
 * back.
 */
const pageAddress = window.location.href

afterEach(() => history.replaceState(null, '', pageAddress))

test('an error report and its replay hold no address query, patient or input', async () => {
  history.replaceState(null, '', '/reset-password?token=SECRET&email=ana.lopez@example.com')
  document.body.innerHTML = `<main aria-label="Ana López" data-insurance="Ana López">
    <button title="Open Ana López">Delete patient</button>
    <input value="Ana López"><a href="/visits/7?token=SECRET">Ana López</a>
    <a href="mailto:ana.lopez@example.com">Write</a><a href="tel:+34911234567">Call</a>
    <a href="https://portal.example/records/ana-lopez">Portal</a><input type="file">
  </main>`

  startErrorReporting('http://local@localhost:4100/collect/1')
  const sent = listenToTheWire()
  document.querySelector('button')?.click()
  chooseFile('Ana López.pdf')
  await fetch('/api/team-invitations/SECRET/invitee?search=Ana')
  history.pushState(null, '', '/patients?search=Ana')
  captureException(new Error('The worker broke down'), {
    extra: { patientName: 'Ana López' },
    tags: { insurance: 'Ana' },
  })
  // Sending is asynchronous. A recording's header is pushed together with its unpacked payload, so
  // the content is there once this word appears.
  await vi.waitFor(() => expect(sent.join()).toContain('replay_recording'))

  const everything = sent.join('\n')
  // An empty wire would pass the last check too, so two texts that must arrive are looked for
  // first.
  expect(everything).toContain('The worker broke down')
  expect(everything).toContain('/reset-password?[Filtered]')
  expect(everything.match(/Ana|López|SECRET|example\.com|portal\.example|34911234567/gi)).toBeNull()
})

function chooseFile(name: string) {
  const input = document.querySelector<HTMLInputElement>('input[type=file]')
  const chosen = new DataTransfer()
  // An input's `files` takes only a FileList, which a DataTransfer can supply.
  chosen.items.add(new File(['%PDF'], name))
  if (input) input.files = chosen.files
  for (const event of ['input', 'change']) input?.dispatchEvent(new Event(event, { bubbles: true }))
}

/** Everything that the library sends, unpacked. */
function listenToTheWire() {
  const sent: string[] = []
  const transport = getClient()?.getTransport()
  if (!transport) throw new Error('Nothing would be sent')
  vi.spyOn(transport, 'send').mockImplementation(async ([, items]) => {
    for (const [header, payload] of items) {
      sent.push(
        JSON.stringify(header),
        payload instanceof Uint8Array ? await unpack(payload) : JSON.stringify(payload),
      )
    }
    return { statusCode: 200 }
  })
  return sent
}

/** A replay's pictures are packed behind one line that is not. */
function unpack(recording: Uint8Array) {
  // The newline itself is skipped: with it at index 16, the packed bytes begin at 17.
  const packed = Uint8Array.from(recording).slice(recording.indexOf('\n'.charCodeAt(0)) + 1)
  const unpacked = new Response(packed).body?.pipeThrough(new DecompressionStream('deflate'))
  return new Response(unpacked).text()
}
