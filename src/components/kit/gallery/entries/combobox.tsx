/*
 * Shows the combobox with a paged list, with no options, and after a failed load. In the first
 * example the entry plays the server: it filters and slices a fixed list from its own state, and
 * the combobox only reports what was typed, chosen or asked for. The examples with state are named
 * functions, because they call hooks and are to be rendered as components.
 */
import { useState } from 'react'
import { Combobox } from '../../forms/combobox'
import type { GalleryEntry } from '../entries'

const PAGE_SIZE = 12
const surnames = ['Adeyemi', 'Brook', 'Castellanos', 'Dahl', 'Eriksen', 'Fontaine', 'Garcia', 'Haddad']
const names = ['Lin', 'Jonas', 'Priya', 'Sam']
/**
 * Eight surnames times four names give 32 options, grouped by surname. One surname is locked,
 * which makes four locked options.
 */
const patients = surnames.flatMap((surname) =>
  names.map((name) => ({
    value: `${name}-${surname}`,
    label: `${name} ${surname}`,
    isLocked: surname === 'Brook',
  })),
)

export const entry: GalleryEntry = {
  name: 'Combobox',
  group: 'Forms',
  examples: {
    'Patients, page by page': function Example() {
      // Must equal an option's value, name then hyphen then surname. This one is third in the
      // list, so the first page already holds it.
      const [patient, setPatient] = useState('Priya-Adeyemi')
      const [search, setSearch] = useState('')
      const [pages, setPages] = useState(1)
      const found = patients.filter(({ label }) => label.toLowerCase().includes(search.toLowerCase()))
      // Pages add up rather than replace each other: 12 options, then 24, then all 32, since slice
      // stops at the end. At that point both lengths are equal and `hasMore` turns false.
      const options = found.slice(0, pages * PAGE_SIZE)
      return (
        <Combobox
          aria-label="Patient"
          className="max-w-xs"
          options={options}
          value={patient}
          onChange={setPatient}
          searchValue={search}
          onSearchChange={setSearch}
          searchPlaceholder="Search patients"
          hasMore={options.length < found.length}
          onLoadMore={() => setPages(pages + 1)}
          lockedLabel="Signed off"
        />
      )
    },
    'Nobody yet': function Example() {
      const [search, setSearch] = useState('Ada Reyes')
      return (
        <Combobox
          aria-label="New patient"
          className="max-w-xs"
          options={[]}
          onChange={() => undefined}
          placeholder="Choose a patient"
          searchValue={search}
          onSearchChange={setSearch}
          emptyAction={{ label: `Create ${search}`, onSelect: () => setSearch('') }}
        />
      )
    },
    'Nobody could be found': () => (
      <Combobox
        aria-label="Unreachable patient"
        className="max-w-xs"
        options={[]}
        onChange={() => undefined}
        placeholder="Choose a patient"
        searchValue=""
        onSearchChange={() => undefined}
        failure={{ message: "We couldn't load your patients.", retryLabel: 'Try again', onRetry: () => {} }}
      />
    ),
  },
}
