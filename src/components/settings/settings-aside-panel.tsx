import type { ReactNode } from 'react'

export const SettingsAsidePanel = ({ title, children }: { title: string; children: ReactNode }) => (
  <aside aria-label={title} className="grid content-start gap-3 rounded-xl border border-base-border p-4">
    <p className="text-sm font-semibold">{title}</p>
    {children}
  </aside>
)
