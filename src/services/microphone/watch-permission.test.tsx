import { afterEach, expect, test, vi } from 'vitest'
import { watchMicPermission } from './watch-permission'

afterEach(() => vi.restoreAllMocks())

function stubPermission(state: PermissionState) {
  const status = Object.assign(new EventTarget(), { state, name: 'microphone', onchange: null })
  vi.spyOn(navigator.permissions, 'query').mockResolvedValue(status)
  return (next: PermissionState) => {
    status.state = next
    status.dispatchEvent(new Event('change'))
  }
}

const lookedAtAgain = () => window.dispatchEvent(new Event('focus'))
const settled = () => new Promise((resolve) => setTimeout(resolve, 20))

test('a new grant is noticed once, and not after the watch has ended', async () => {
  const changeTo = stubPermission('denied')
  const onGrant = vi.fn<() => void>()
  const stop = watchMicPermission(onGrant, false)
  await settled()
  changeTo('granted')
  lookedAtAgain()
  await settled()
  expect(onGrant).toHaveBeenCalledOnce()
  changeTo('denied')
  stop()
  changeTo('granted')
  expect(onGrant).toHaveBeenCalledOnce()
})

test('when the computer blocks the microphone, only opening it tells that it is free again', async () => {
  stubPermission('granted')
  const openMicrophone = vi.spyOn(navigator.mediaDevices, 'getUserMedia')
  const onGrant = vi.fn<() => void>()
  const stop = watchMicPermission(onGrant, true)
  await settled()
  openMicrophone.mockRejectedValue(new DOMException('Permission denied by system', 'NotAllowedError'))
  lookedAtAgain()
  await settled()
  expect(onGrant).not.toHaveBeenCalled()
  openMicrophone.mockResolvedValue(new MediaStream())
  lookedAtAgain()
  await settled()
  expect(onGrant).toHaveBeenCalledOnce()
  stop()
})
