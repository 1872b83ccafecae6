/**
 * Formatted text shows a tab as a blank: the empty cell of "Metformin⇥⇥500 mg" would be gone, and the dose of the evening
 * be one of the morning. This blank keeps its width.
 */
export const TAB_IN_HTML = '\u2003'
