// Where the clinician hears the call. A tab that is recorded falls silent, and the application plays it there instead.

const LOOK_EVERY_MS = 1_000

/** Some platforms keep the call in a frame of their own site. */
const mediaIn = (page: Document): HTMLMediaElement[] => [
  ...page.querySelectorAll<HTMLMediaElement>('audio, video'),
  ...[...page.querySelectorAll('iframe')].flatMap(({ contentDocument }) =>
    contentDocument ? mediaIn(contentDocument) : [],
  ),
]

/** What others say, but for the clinician's own picture and for chimes, which may ring elsewhere. */
const isVoice = ({ srcObject, muted }: HTMLMediaElement) => srcObject !== null && !muted

/**
 * The name of the device that was chosen in the call's settings; null for the one that the computer plays all else on.
 * The devices' ids are different for each site.
 */
export async function readCallOutput(): Promise<string | null> {
  const chosen = mediaIn(document).find((media) => isVoice(media) && media.sinkId)?.sinkId
  if (!chosen) return null
  const devices = await navigator.mediaDevices.enumerateDevices()
  return devices.find(({ kind, deviceId }) => kind === 'audiooutput' && deviceId === chosen)?.label || null
}

let following: ReturnType<typeof setInterval> | undefined

/** Also tells when the clinician chooses another one during the call. */
export async function followCallOutput(onChange: (output: string | null) => void): Promise<string | null> {
  let known = await readCallOutput()
  clearInterval(following)
  following = setInterval(() => {
    void readCallOutput().then((output) => {
      if (output === known) return
      known = output
      onChange(output)
    })
  }, LOOK_EVERY_MS)
  return known
}
