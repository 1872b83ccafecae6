/*
 * Keeps the desktop update in one store, readable outside React too, and runs each told event
 * through `nextDesktopUpdate`.
 */
import { create } from 'zustand'
import { INITIAL_DESKTOP_UPDATE, nextDesktopUpdate, type DesktopUpdateEvent } from './desktop-update'

export const useDesktopUpdateStore = create(() => INITIAL_DESKTOP_UPDATE)

export const getDesktopUpdate = () => useDesktopUpdateStore.getState()

export const tellDesktopUpdate = (event: DesktopUpdateEvent) =>
  useDesktopUpdateStore.setState((update) => nextDesktopUpdate(update, event))
