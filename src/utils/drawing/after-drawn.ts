/** Calls back once the page shows what was just rendered; gives the function that takes the call back. */
export function afterDrawn(callback: () => void) {
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(callback)
  })
  return () => cancelAnimationFrame(frame)
}
