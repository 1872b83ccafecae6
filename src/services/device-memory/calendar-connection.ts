import { z } from 'zod'
import { createKeptStore } from '@/utils/storage/kept-store'

/** Whether the user has had a calendar connected, so that a page shows the right placeholder before it knows. */
const useCalendarConnectionMemory = createKeptStore(() => ({ hadConnection: false }), {
  name: 'google-calendar-storage',
  kept: { hadConnection: z.boolean() },
})

export const useHadCalendarConnection = () => useCalendarConnectionMemory((state) => state.hadConnection)

export const rememberCalendarConnection = (hadConnection: boolean) =>
  useCalendarConnectionMemory.setState({ hadConnection })

export const forgetCalendarConnection = () => rememberCalendarConnection(false)
