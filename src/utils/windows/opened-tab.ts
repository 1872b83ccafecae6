const tabs = new EventTarget()

/** Somebody has chosen a tab within the page. What it shows may have stood there for long. */
export const tellTabOpened = () => void tabs.dispatchEvent(new Event('opened'))

export const onTabOpened = (look: () => void) => tabs.addEventListener('opened', look)
