/*
 * Mirrors the preparation notes that the shell sends and keeps whether they are unfolded. One
 * effect listens to the shell for as long as the component is mounted; the other listens for
 * clicks and blur while the notes are open.
 */
import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import type { NotchState } from '@desktop/bridge-records'

/** What the clinician noted before the session, and whether the widget shows it. */
export function usePrepNotes() {
  const [prepNotes, setPrepNotes] = useState('')
  const [isOpen, setIsOpen] = useState(false)

  useEffect(() => {
    const receive = (notes: string) => {
      setPrepNotes(notes)
      // Without this, the next notes to arrive would unfold by themselves.
      if (notes === '') setIsOpen(false)
    }
    const shell = desktopBridge()
    // In a browser there is no shell: both entries are undefined, and the cleanup skips them.
    const unsubscribe = [
      shell?.onNotchStateChange((state) => receive(notesOf(state))),
      shell?.onNotchSessionEnded(() => receive('')),
    ]
    return () => unsubscribe.forEach((end) => end?.())
  }, [])

  useEffect(() => {
    if (!isOpen) return undefined
    const close = () => setIsOpen(false)
    const closeOutside = ({ target }: PointerEvent) => {
      // Presses inside the widget are left alone, so a toggle button there can close the notes
      // itself.
      if (!(target instanceof Element && target.closest('.wp-tide-root'))) close()
    }
    window.addEventListener('blur', close)
    document.addEventListener('pointerdown', closeOutside)
    return () => {
      window.removeEventListener('blur', close)
      document.removeEventListener('pointerdown', closeOutside)
    }
  }, [isOpen])

  return { prepNotes, isOpen, toggle: () => setIsOpen(!isOpen) }
}

/** Blank notes are none. */
function notesOf(state: NotchState) {
  const notes = state.mode === 'idle' ? null : state.prepNotes
  // Trimming serves the test alone: "  " becomes an empty string, while " a " is kept with its
  // spaces.
  return notes?.trim() ? notes : ''
}
