import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { CHAT_DEPTH, type ChatDepth } from '@/services/assistant'

/** A way in which the assistant can answer, beside its usual one. */
export interface ComposerMode {
  key: 'think' | 'evidence'
  label: string
  description: string
  icon: Icon
  isOn: boolean
  toggle: () => void
  turnOff: () => void
}

export interface ChatModes {
  depth: ChatDepth
  onDepthChange: (depth: ChatDepth) => void
  evidence: boolean
  onEvidenceChange: (evidence: boolean) => void
}

export function useChatModeToggles({
  depth,
  onDepthChange,
  evidence,
  onEvidenceChange,
}: ChatModes): ComposerMode[] {
  const isDeep = depth === CHAT_DEPTH.deep
  const setThinking = (isOn: boolean) => {
    const chosen = isOn ? CHAT_DEPTH.deep : CHAT_DEPTH.quick
    onDepthChange(chosen)
    track(ANALYTICS_EVENT.CHAT_THINK_TOGGLED, { depth: chosen })
  }
  const setEvidence = (isOn: boolean) => {
    onEvidenceChange(isOn)
    track(ANALYTICS_EVENT.CHAT_EVIDENCE_TOGGLED, { enabled: isOn })
  }
  return [
    {
      key: 'think',
      label: t('chat.think.label'),
      description: t('chat.think.description'),
      icon: Icons.Brain,
      ...switchOf(isDeep, setThinking),
    },
    {
      key: 'evidence',
      label: t('chat.evidence.label'),
      description: t('chat.evidence.description'),
      icon: Icons.BookOpenCheck,
      ...switchOf(evidence, setEvidence),
    },
  ]
}

const switchOf = (isOn: boolean, set: (isOn: boolean) => void) => ({
  isOn,
  toggle: () => set(!isOn),
  turnOff: () => {
    if (isOn) set(false)
  },
})
