import { useState, useSyncExternalStore } from 'react'
import { Button } from '../actions/button'
import { Icons } from '../foundations/icons'
import { entries, GROUPS } from './entries'
import { EntryExamples } from './entry-examples'

function onHashChange(listener: () => void) {
  window.addEventListener('hashchange', listener)
  return () => window.removeEventListener('hashchange', listener)
}

/** `gallery.html#button` shows one component, without a name all of them; `?theme=dark` starts dark. */
export function Gallery() {
  const slug = useSyncExternalStore(onHashChange, () => window.location.hash.slice(1))
  const chosen = entries.filter((entry) => entry.slug === slug)

  return (
    <div className="mx-auto grid max-w-6xl grid-cols-[minmax(0,1fr)] gap-x-12 gap-y-6 p-4 md:grid-cols-[11rem_minmax(0,1fr)] md:p-8">
      <header className="flex items-center justify-between md:col-span-2">
        <h1 className="text-sm font-semibold">Halvend design system</h1>
        <ThemeSwitch />
      </header>
      <nav aria-label="Components" className="grid content-start gap-5 max-md:hidden">
        {GROUPS.map((group) => (
          <div key={group} className="grid gap-1">
            <p className="text-xs font-medium text-base-foreground-placeholder">{group}</p>
            {entries
              .filter((entry) => entry.group === group)
              .map((entry) => (
                <a
                  key={entry.slug}
                  href={`#${entry.slug}`}
                  aria-current={entry.slug === slug ? 'page' : undefined}
                  className="rounded-sm text-sm text-base-foreground-muted focus-ring hover:text-base-foreground aria-[current]:font-semibold aria-[current]:text-brand-foreground-subtle"
                >
                  {entry.name}
                </a>
              ))}
          </div>
        ))}
      </nav>
      <main className="grid grid-cols-[minmax(0,1fr)] content-start gap-16">
        {(chosen.length > 0 ? chosen : entries).map((entry) => (
          <EntryExamples key={entry.slug} entry={entry} />
        ))}
      </main>
    </div>
  )
}

function ThemeSwitch() {
  const [isDark, setDark] = useState(() => document.documentElement.classList.contains('dark'))
  return (
    <Button
      variant="secondary"
      size="sm"
      PrefixIcon={isDark ? <Icons.Sun /> : <Icons.Moon />}
      onClick={() => setDark(document.documentElement.classList.toggle('dark'))}
    >
      {isDark ? 'Light' : 'Dark'}
    </Button>
  )
}
