import { z } from 'zod'
import { t } from '@/i18n'
import { todayIsoDate } from '@/i18n/dates'

/** A calendar day, `yyyy-mm-dd`. */
export const dateFieldSchema = z.iso.date({
  error: ({ input }) => t(input ? 'form.errors.invalidDate' : 'form.errors.dateRequired'),
  abort: true,
})

// Days in this form sort as text.
export const notFutureDateSchema = dateFieldSchema.refine((day) => day <= todayIsoDate(), {
  error: () => t('form.errors.futureDate'),
})

/** The initial day stays allowed, so that a visit of last week can be edited without moving it. */
export const notPastDateSchema = (initialDay?: string) =>
  dateFieldSchema.refine((day) => day === initialDay || day >= todayIsoDate(), {
    error: () => t('form.errors.pastDate'),
  })
