import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useAssistantPanelStore } from '@/services/layout'
import { writeInPanel } from './write-in-panel'

/** The narrow rail that opens the assistant's panel. */
export function AssistantLauncher() {
  const { isOpen, open } = useAssistantPanelStore()
  if (isOpen) return null
  return (
    <button
      type="button"
      data-shell-assistant-rail
      aria-label={t('chat.launcher')}
      className="flex w-10 shrink-0 flex-col items-center gap-3 border-l border-base-border py-4 text-sm font-medium text-base-foreground-muted focus-ring-inset hover:bg-base-background-hover max-md:hidden"
      onClick={() => writeInPanel(open)}
    >
      <Icons.PanelRightOpen aria-hidden className="size-4" />
      <span aria-hidden className="[writing-mode:vertical-rl]">
        {t('chat.launcherShort')}
      </span>
    </button>
  )
}
