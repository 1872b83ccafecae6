import { afterEach, expect, test, vi } from 'vitest'
import { getOperatingSystem, isMobileWeb } from './client-environment'

afterEach(() => {
  vi.unstubAllGlobals()
})

test.each([
  { device: 'Mac', userAgent: 'Macintosh; Intel Mac OS X 10_15_7', system: 'macos', isMobile: false },
  { device: 'PC', userAgent: 'Windows NT 10.0; Win64', system: 'windows', isMobile: false },
  { device: 'Linux', userAgent: 'X11; Linux x86_64', system: 'linux', isMobile: false },
  { device: 'iPad', userAgent: 'Macintosh; Intel Mac OS X', touch: 5, system: 'other', isMobile: true },
  {
    device: 'iPhone',
    userAgent: 'iPhone; CPU iPhone OS 17_0 like Mac OS X',
    system: 'other',
    isMobile: true,
  },
  { device: 'Android', userAgent: 'Linux; Android 14', system: 'other', isMobile: true },
  { device: 'Chromebook', userAgent: 'X11; CrOS x86_64; like Linux', system: 'other', isMobile: true },
])('$device', ({ userAgent, touch = 0, system, isMobile }) => {
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints: touch })
  expect({ system: getOperatingSystem(), isMobile: isMobileWeb() }).toEqual({ system, isMobile })
})
