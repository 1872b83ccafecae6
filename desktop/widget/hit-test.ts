/**
 * Whether the page draws something at a point. It runs in the widget's page, so it holds all that it needs; the
 * class names are that page's.
 */
export function isHit(x: number, y: number): boolean {
  // While the widget is pressed or dragged, the pointer may run ahead of it.
  if (document.querySelector('.wp-tide-root[data-pressed="true"], .wp-tide-dock-scrim')) return true
  const element = document.elementFromPoint(x, y)
  // A page that failed shows its bare document: it must not take the mouse from the whole screen.
  return element !== null && !element.matches('html, body, .wp-stage') && !element.closest('.wp-desktop')
}

export const hitTestAt = (x: number, y: number) => `(${isHit.toString()})(${x}, ${y})`
