import { getRouteApi, useNavigate } from '@tanstack/react-router'

const route = getRouteApi('/_private/patients/$patientId')

/** Which tab of the patient's page is shown, and which part of its list, stands in the address. */
export function usePatientSearch() {
  const search = route.useSearch()
  const navigate = useNavigate()
  const changeSearch = (changes: Partial<typeof search>, { replace = false } = {}) =>
    void navigate({
      from: '/patients/$patientId',
      to: '.',
      search: (current) => ({ ...current, ...changes }),
      replace,
      resetScroll: false,
    })
  return { search, changeSearch }
}
