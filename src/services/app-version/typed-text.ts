const typedFields = new Set<Element>()

/** Whether a field that still stands on the page holds something that was typed here. */
export function isTypedTextOpen(): boolean {
  for (const field of typedFields) if (!field.isConnected) typedFields.delete(field)
  return [...typedFields].some((field) => textOf(field).trim() !== '')
}

/** Hears every field of the page, so no form has to tell of itself. */
export function watchTyping(options: AddEventListenerOptions) {
  window.addEventListener('input', ({ target }) => target instanceof Element && typedFields.add(target), {
    ...options,
    capture: true,
  })
}

const textOf = (field: Element) =>
  field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement
    ? field.value
    : (field.textContent ?? '')
