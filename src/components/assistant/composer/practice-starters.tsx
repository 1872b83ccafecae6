import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

const STARTERS = [
  { text: 'chat.starters.capabilities', icon: Icons.Sparkles },
  { text: 'chat.starters.week', icon: Icons.Calendar },
] as const

type PracticeStartersProps = { isDisabled: boolean; onPick: (prompt: string) => void }

/** First questions, asked with one press. */
export const PracticeStarters = ({ isDisabled, onPick }: PracticeStartersProps) => (
  <div data-slot="chat-starters" className="flex flex-wrap justify-center gap-2">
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
