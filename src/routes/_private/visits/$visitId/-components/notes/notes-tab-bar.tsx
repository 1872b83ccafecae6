import { useEffect, useRef, type ReactNode } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { ScrollFadeArea } from '@/components/kit/data/scroll-fade-area'
import { Tabs } from '@/components/kit/data/tabs'
import { t } from '@/i18n'
import type { Note } from '@/services/visits'
import { NOTES_PANEL_TAB } from './notes-panel-tab'

type NotesTabBarProps = {
  activeTab: string
  notes: readonly Note[]
  hasYourNotes: boolean
  /** The note that is on its way, if any. */
  pendingNote: { label: string; isStuck: boolean } | undefined
  /** At the right end. */
  children: ReactNode
}

/** On a wide page it stays in sight above a long note, with what can be done about it. */
export function NotesTabBar({ activeTab, notes, hasYourNotes, pendingNote, children }: NotesTabBarProps) {
  const list = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const active = list.current?.querySelector(`[data-tab="${activeTab}"]`)
    active?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  }, [activeTab])

  return (
    <div className="z-20 flex items-end justify-between gap-4 border-b border-base-border bg-base-background md:sticky md:top-0 md:-mt-2 md:pt-2">
      <ScrollFadeArea orientation="horizontal">
        <Tabs.List ref={list} aria-label={t('postVisitNotes.heading')} className="w-max border-none">
          {hasYourNotes && (
            <Tab value={NOTES_PANEL_TAB.YourNotes}>{t('postVisitNotes.formatTabs.yourNotes')}</Tab>
          )}
          {notes.map(({ id, templateName }) => (
            <Tab key={id} value={String(id)}>
              {templateName ?? t('noteTemplates.enhanced')}
            </Tab>
          ))}
          {pendingNote && (
            <Tab value={NOTES_PANEL_TAB.Pending}>
              {!pendingNote.isStuck && <Icons.LoaderCircle className="size-3.5 animate-spin" />}
              {pendingNote.label}
            </Tab>
          )}
        </Tabs.List>
      </ScrollFadeArea>
      <div className="flex shrink-0 items-center gap-2 pb-2">{children}</div>
    </div>
  )
}

const Tab = ({ value, children }: { value: string; children: ReactNode }) => (
  <Tabs.Trigger value={value} data-tab={value}>
    {children}
  </Tabs.Trigger>
)
