/** The surface from which a session action came. */
export const SOURCE = { APP: 'app', NOTCH: 'notch', EXTENSION: 'extension', WIDGET: 'widget' } as const
export type Source = (typeof SOURCE)[keyof typeof SOURCE]

/** What started a hands-free dictation. */
export const DICTATION_SOURCE = { SHORTCUT: 'shortcut', WIDGET: 'widget' } as const
export type DictationSource = (typeof DICTATION_SOURCE)[keyof typeof DICTATION_SOURCE]

/** Why the widget expanded. */
export const WIDGET_EXPAND_TRIGGER = { CLICK: 'click' } as const
export type WidgetExpandTrigger = (typeof WIDGET_EXPAND_TRIGGER)[keyof typeof WIDGET_EXPAND_TRIGGER]
