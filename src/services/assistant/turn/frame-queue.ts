/**
 * Hands over what has arrived once for each frame that is drawn, so that fast text costs one rendering. A hidden
 * page draws no frames and gets everything at once.
 */
export function createFrameQueue<Item>(take: (items: readonly Item[]) => void) {
  let items: Item[] = []
  let frame: number | null = null

  const drop = () => {
    if (frame !== null) cancelAnimationFrame(frame)
    frame = null
    items = []
  }
  const flush = () => {
    const arrived = items
    drop()
    if (arrived.length > 0) take(arrived)
  }
  return {
    add(item: Item) {
      items.push(item)
      if (globalThis.document?.visibilityState !== 'visible') flush()
      else frame ??= requestAnimationFrame(flush)
    },
    flush,
    drop,
  }
}
