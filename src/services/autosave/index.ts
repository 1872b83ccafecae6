/**
 * The one way to save what is typed: when it rests, after the longest wait, always the newest text, again when the
 * network returns, and a last time on leaving. In a component:
 *
 *   const notes = useAutosave({ name: `memory-${id}`, stored: patient.memory, save: (text) => saveMemory(id, text) })
 *   <TextArea value={notes.value} onChange={(event) => notes.change(event.target.value)} /> {notes.status}
 *
 * What does not live in one text field tells `createAutosave` that it has changed. What the text goes on from, and how it
 * is joined with what others have stored, says `records.ts`.
 */
export { createAutosave } from './autosave'
export { SAVE_STATUS, type SaveStatus } from './draft'
export { tellBothStand } from './tell-both-stand'
export { watchForLateSaves } from './late-saves'
export { keepLeftTexts, saveAllTyped } from './open-autosaves'
export { createSharedText } from './shared-text'
export { saveOutcomeOf, type SaveOutcome } from './save-outcome'
export { useAutosave } from './use-autosave'
