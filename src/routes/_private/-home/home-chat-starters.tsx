import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

const STARTERS = [
  { text: 'chat.starters.capabilities', icon: Icons.Sparkles },
  { text: 'chat.starters.week', icon: Icons.Calendar },
] as const

type HomeChatStartersProps = { isDisabled: boolean; onPick: (prompt: string) => void }

/** First questions, asked with one press. */
export const HomeChatStarters = ({ isDisabled, onPick }: HomeChatStartersProps) => (
  <div data-slot="chat-starters" className="flex flex-wrap gap-2 max-sm:hidden">
    {STARTERS.map(({ text, icon: StarterIcon }) => (
      <Button
        key={text}
        variant="chip"
        size="sm"
        PrefixIcon={<StarterIcon />}
        disabled={isDisabled}
        onClick={() => onPick(t(text))}
      >
        {t(text)}
      </Button>
    ))}
  </div>
)
