/*
 * Connects the options of `usePatientOptions` to a combobox: typed text goes to the hook's search,
 * and the hook's patients, pages and failure come back as props. While a search is pending, the
 * offer to create is withheld, so nobody is created before the answer is known.
 */
import type { ComponentProps } from 'react'
import { Combobox } from '@/components/kit/forms/combobox'
import { t } from '@/i18n'
import { getPatientCreateOption, type PatientOptions } from './use-patient-options'

type PatientPickerProps = Omit<
  ComponentProps<typeof Combobox>,
  'options' | 'searchValue' | 'onSearchChange'
> & {
  /**
   * Comes from the caller, who can thus read the typed text too: `onCreate` gets no name, and
   * `getPatientCreateOption` makes a prefill from `patientSearch`.
   */
  options: PatientOptions
  onCreate: () => void
}

/** Finds a patient by name, or leads to creating one. */
export const PatientPicker = ({ options, onCreate, ...field }: PatientPickerProps) => (
  <Combobox
    {...field}
    options={options.patientOptions}
    placeholder={t('newVisit.patient.placeholder')}
    searchPlaceholder={t('newVisit.patient.searchPlaceholder')}
    searchValue={options.patientSearch}
    onSearchChange={options.setPatientSearch}
    emptyMessage={t(options.isPatientsLoading ? 'newVisit.patient.loading' : 'newVisit.patient.empty')}
    emptyAction={
      options.isPatientsLoading
        ? undefined
        : { label: getPatientCreateOption(options.patientSearch).label, onSelect: onCreate }
    }
    failure={
      options.hasFailed
        ? {
            message: t('newVisit.patient.failed'),
            retryLabel: t('common.retry'),
            onRetry: options.searchAgain,
          }
        : undefined
    }
    hasMore={options.hasNextPage}
    isLoadingMore={options.isFetchingNextPage}
    onLoadMore={options.fetchNextPage}
    loadingMoreMessage={t('newVisit.patient.loadingMore')}
  />
)
