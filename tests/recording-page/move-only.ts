const MOVE_EVERY_MS = 45

/** The reference for what a moving level meter costs: one small box in an empty page, moved as often. */
export function moveOnly() {
  const box = document.createElement('div')
  box.style.cssText = 'width: 18px; height: 24px; background: currentColor; will-change: transform'
  document.body.replaceChildren(box)
  let moves = 0
  setInterval(() => {
    moves += 1
    box.style.transform = `translateY(${moves % 24}px)`
  }, MOVE_EVERY_MS)
}
