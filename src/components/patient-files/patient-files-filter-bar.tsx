/*
 * Renders the search field and the three selects that narrow the files list. It holds no state:
 * the values come from the view, and each control calls `change` with just the one field it is
 * responsible for, leaving the merge to the view.
 */
import { Input } from '@/components/kit/forms/input'
import { Icons } from '@/components/kit/foundations/icons'
import { FilterSelect } from '@/components/lists/filter-select'
import { t } from '@/i18n'
import { PATIENT_FILE_CATEGORIES, PATIENT_FILE_ORIGIN } from '@/services/patient-files'
import { addedWithin, type UploadedFromWindow, type useFilesView } from './use-files-view'

/**
 * The values also end the translation keys of the options, so a new window needs a text under
 * `patientFiles.filters.windows`.
 */
const WINDOWS: UploadedFromWindow[] = ['week', 'month', 'year']
/**
 * Covers the two kinds of row that the table tells apart, offered in this order.
 */
const SOURCES = [PATIENT_FILE_ORIGIN.Uploaded, PATIENT_FILE_ORIGIN.Generated]

export function PatientFilesFilterBar({ view }: { view: ReturnType<typeof useFilesView> }) {
  // `added` is an object and not the bare window, so the select reads `added?.window` and a choice
  // is converted on the way back: 'week' is stored as the result of `addedWithin('week')`. When
  // the choice is cleared, `chosen &&` passes the empty value on without calling addedWithin.
  const { searchText, category, added, source, change } = view
  const anyLabel = t('patientFiles.filters.any')
  return (
    <div className="flex flex-wrap items-center gap-2">
      <Input
        type="search"
        size="xs"
        left={<Icons.Search />}
        containerClassName="grow basis-48"
        aria-label={t('patientFiles.search.label')}
        placeholder={t('patientFiles.search.placeholder')}
        value={searchText}
        onChange={({ target }) => change({ searchText: target.value })}
      />
      <FilterSelect
        label={t('patientFiles.filters.category')}
        anyLabel={anyLabel}
        options={PATIENT_FILE_CATEGORIES}
        getOptionLabel={(option) => t(`patientFiles.filters.categories.${option}`)}
        value={category}
        onChange={(chosen) => change({ category: chosen })}
      />
      <FilterSelect
        label={t('patientFiles.filters.window')}
        anyLabel={anyLabel}
        options={WINDOWS}
        getOptionLabel={(option) => t(`patientFiles.filters.windows.${option}`)}
        value={added?.window}
        onChange={(chosen) => change({ added: chosen && addedWithin(chosen) })}
      />
      <FilterSelect
        label={t('patientFiles.filters.source')}
        anyLabel={anyLabel}
        options={SOURCES}
        getOptionLabel={(option) => t(`patientFiles.filters.sources.${option}`)}
        value={source}
        onChange={(chosen) => change({ source: chosen })}
      />
    </div>
  )
}
