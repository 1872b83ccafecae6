import { t } from '@/i18n'
import type { Patient } from '@/services/patients'

/** Heads a chat in which nothing was said yet. */
export const ChatGreeting = ({ patient }: { patient: Patient | undefined }) => (
  <div className="ph-no-capture grid gap-2 text-center">
    <h1 className="font-source-serif text-3xl text-balance italic">
      {patient ? t('chat.workspace.greeting', { name: patient.firstName }) : t('chat.greeting')}
    </h1>
    {patient && (
      <p className="text-balance text-base-foreground-muted">
        {t('chat.workspace.hint', { name: patient.firstName })}
      </p>
    )}
  </div>
)
