/**
 * A double click is meant for one button. Where another takes its place after the first press, the second would stop the
 * answer that was just asked for, or confirm a question that nobody has read.
 */
export function keepDoubleClicksTogether() {
  let pressed: Element | null = null
  function keepTogether(event: MouseEvent) {
    const button =
      event.target instanceof Element ? event.target.closest('a, button, input, label, [tabindex]') : null
    if (event.detail <= 1) pressed = button
    else if (button !== pressed) {
      event.preventDefault()
      event.stopImmediatePropagation()
    }
  }
  // The second press alone would select a word of whatever has moved there.
  document.addEventListener('mousedown', keepTogether, { capture: true })
  document.addEventListener('click', keepTogether, { capture: true })
}
