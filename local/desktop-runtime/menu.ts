/*
 * Models menus as trees of items without drawing them. Templates are built recursively, and a
 * finished tree can be written out as indented lines or searched for a label to choose. One static
 * slot holds the application's menu, which the controls read and choose from; while it is null
 * they give an empty list or do nothing.
 */
import { EventEmitter } from 'node:events'
import type { MenuItemConstructorOptions } from 'electron'
import { addControls } from './controls.ts'

type ItemOptions = Omit<MenuItemConstructorOptions, 'click' | 'submenu'> & {
  click?: (item: MenuItem) => void
  submenu?: Template | Menu
}
type Template = (ItemOptions | MenuItem)[]

export class MenuItem {
  readonly submenu: Menu | undefined
  readonly label: string
  readonly type: NonNullable<MenuItemConstructorOptions['type']>
  enabled: boolean
  visible: boolean
  checked: boolean
  readonly click: () => void

  constructor(options: ItemOptions) {
    // The order matters, as later defaults use earlier names: { role: 'copy' } alone gets the
    // label 'copy' and the type 'normal'.
    const { submenu, role, label = role ?? '', type = submenu ? 'submenu' : 'normal' } = options
    this.label = label
    this.type = type
    this.enabled = options.enabled ?? true
    this.visible = options.visible ?? true
    this.checked = options.checked ?? false
    this.submenu = Array.isArray(submenu) ? Menu.buildFromTemplate(submenu) : submenu
    // Does not look at enabled; choose checks that before it clicks.
    this.click = () => options.click?.(this)
  }
}

export class Menu extends EventEmitter {
  static #application: Menu | null = null
  items: MenuItem[] = []

  static buildFromTemplate = (template: Template): Menu => {
    const menu = new Menu()
    // Items that are built already are kept as the same objects, so later changes to them show in
    // this menu.
    menu.items = template.map((item) => (item instanceof MenuItem ? item : new MenuItem(item)))
    return menu
  }

  static setApplicationMenu = (menu: Menu | null) => void (Menu.#application = menu)
  static getApplicationMenu = () => Menu.#application

  append = (item: MenuItem) => void this.items.push(item)
  popup = () => {}
  closePopup = () => {}

  /** What a person reads, submenus indented. */
  describe = (): string[] =>
    this.items
      .filter(({ visible }) => visible)
      .flatMap(({ type, label, enabled, submenu }) => [
        type === 'separator' ? '—' : enabled ? label : `${label} (off)`,
        ...(submenu?.describe().map((line) => `  ${line}`) ?? []),
      ])

  choose = (label: string): void => {
    const item = this.#find(label)
    // A label that is absent, hidden or switched off fails alike, and the message lists what can
    // be seen.
    if (!item?.enabled) throw new Error(`"${label}" cannot be chosen from:\n${this.describe().join('\n')}`)
    item.click()
  }

  #find(label: string): MenuItem | undefined {
    for (const item of this.items) {
      // Goes depth first, and an item with the label itself is taken before its submenu is
      // searched. A hidden match does not end the search, so a visible item of the same label
      // further down is still found.
      const found = item.label === label ? item : item.submenu && item.submenu.#find(label)
      if (found?.visible) return found
    }
    return undefined
  }
}

addControls('menu', {
  read: () => Menu.getApplicationMenu()?.describe() ?? [],
  choose: (label: string) => Menu.getApplicationMenu()?.choose(label),
})
