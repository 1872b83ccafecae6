import { beforeEach, expect, test, vi } from 'vitest'
import { maskAnalyticsEvent } from './event-mask'

beforeEach(() => void vi.stubGlobal('window', { location: new URL('https://halvend.com/visits/7') }))

test('a recorded click keeps the words of our own buttons and nothing else', () => {
  const event = {
    event: '$autocapture',
    properties: {
      visit_id: 12,
      error_code: 'It hurts here',
      insurance_number: 4711,
      $new_in_the_library: 'Ana',
      $current_url: 'https://halvend.com/patients/12?search=Ana&utm_source=mail',
      $session_entry_url: 'https://halvend.com/reset-password?token=abc&email=ana@example.com',
      $el_text: 'Delete patient',
      $selected_content: 'Ana López',
      $elements: [
        {
          tag_name: 'a',
          $el_text: 'Ana López',
          attr__href: '/login?redirect=/visits?token=abc',
          attr__id: 'Ana',
        },
        { tag_name: 'a', attr__href: 'mailto:ana@example.com' },
      ],
      $external_click_url: 'https://portal.example/records/ana-lopez',
      $elements_chain:
        'a:attr__href="/visits/7?token=abc"href="/visits/7?token=abc"text="Delete patient";li:attr__id="a"text="Ana \\"Nina\\" López"',
      $set_once: { $initial_referrer: 'https://a.b/?q=Ana', has_extension: true, last_patient: 'Ana' },
    },
    $set: { $current_url: '/visits/7' },
  }
  const before = structuredClone(event)
  expect(maskAnalyticsEvent(event)).toEqual({
    event: '$autocapture',
    properties: {
      visit_id: 12,
      $current_url: 'https://halvend.com/patients/:id?utm_source=mail',
      $session_entry_url: 'https://halvend.com/reset-password',
      $el_text: 'Delete patient',
      $selected_content: '*** *****',
      $elements: [
        { tag_name: 'a', $el_text: '*** *****', attr__href: '/login' },
        { tag_name: 'a', attr__href: '' },
      ],
      $external_click_url: '',
      $elements_chain:
        'a:attr__href="/visits/:id"href="/visits/:id"text="Delete patient";li:attr__id=""text="*** ****** *****"',
      $set_once: { $initial_referrer: 'https://a.b/', has_extension: true },
    },
    $set: { $current_url: '/visits/:id' },
  })
  expect(event).toEqual(before)
})

test('a replay keeps the console lines that our own code has written', () => {
  const said = (text: string) => ({
    type: 6,
    data: { plugin: 'console', payload: { level: 'warn', payload: [text] } },
  })
  const picture = { type: 2, data: 'ana@example.com' }
  const event = {
    properties: { $snapshot_data: [said('[tx] token refresh failed:'), said('No answer for Ana'), picture] },
  }
  expect(maskAnalyticsEvent(event).properties.$snapshot_data).toEqual([
    said('[tx] token refresh failed:'),
    said('[Filtered]'),
    picture,
  ])
})
