import { lazy, useState, type ComponentType } from 'react'

/**
 * A component in a file of its own, and how to fetch that file early. Once it is there, it is drawn at once: a lazy one
 * shows its placeholder for 300 ms all the same, and the first letters that are typed would go nowhere.
 */
export function loadedApart<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  let loaded: ComponentType<Props> | undefined
  async function fetchIt() {
    loaded = await load()
    return { default: loaded }
  }
  const Later = lazy(fetchIt)

  function Apart(props: Props) {
    const [Shown] = useState<ComponentType<Props>>(() => loaded ?? Later)
    return <Shown {...props} />
  }
  return { Apart, preload: () => fetchIt().then(noop, noop) }
}

const noop = () => {}
