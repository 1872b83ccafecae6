/** Loads an outside service's script into the page; gives the function that takes it out again. */
export function addScript(address: string, { onLoad, onError }: { onLoad: () => void; onError: () => void }) {
  const script = document.createElement('script')
  script.src = address
  script.async = true
  script.defer = true
  script.addEventListener('load', onLoad)
  script.addEventListener('error', onError)
  document.head.append(script)
  return () => script.remove()
}
