/** The page of the transparent window that covers the screen and draws the widget at one of its edges. */
export function WidgetPrototypeApp() {
  return <div className="wp-stage fixed inset-0 overflow-clip" />
}
