import type { GalleryEntry } from './entries'

export function EntryExamples({ entry }: { entry: GalleryEntry }) {
  return (
    <section className="grid grid-cols-[minmax(0,1fr)] gap-6">
      <h2 className="text-2xl font-semibold">{entry.name}</h2>
      {Object.entries(entry.examples).map(([title, Example]) => (
        <section key={title} className="space-y-3">
          <h3 className="text-sm font-medium text-base-foreground-muted">{title}</h3>
          <Example />
        </section>
      ))}
    </section>
  )
}
