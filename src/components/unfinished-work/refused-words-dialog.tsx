import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
import { Dialog } from '@/components/kit/overlays/dialog'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { useCopyToClipboard } from '@/hooks/use-copy-to-clipboard'
import { t } from '@/i18n'
import { forgetRefusedWords, useRefusedWords } from '@/services/unfinished-work'

/** A record went away, or was closed, while somebody wrote or spoke: what nobody else has can still be read and copied. */
export function RefusedWordsDialog() {
  const { texts, of } = useRefusedWords()
  const { copied, copy } = useCopyToClipboard({
    successMessage: t('visits.fullTranscript.copySuccess'),
    errorMessage: t('visits.fullTranscript.copyError'),
  })
  if (texts.length === 0) return null
  return (
    <Dialog.Root open>
      <Dialog.Content isDismissible={false} initialFocus="content">
        <CenteredDialogHeader
          icon={<IconBadge icon={Icons.TriangleAlert} tone="danger" size="lg" />}
          title={t('unfinishedWork.refused.title')}
          description={t(`unfinishedWork.refused.${of}`)}
        />
        <div className="grid max-h-72 gap-2 overflow-y-auto rounded-lg bg-base-background-muted p-4 text-sm wrap-anywhere whitespace-pre-line">
          {texts.map((text, index) => (
            <p key={index}>{text}</p>
          ))}
        </div>
        <div className="grid gap-2 pt-2">
          <Button
            PrefixIcon={copied ? <Icons.Check /> : <Icons.Copy />}
            onClick={() => void copy(texts.join('\n\n'))}
          >
            {t('visits.fullTranscript.copy')}
          </Button>
          <Button variant="tertiary" onClick={forgetRefusedWords}>
            {t('common.close')}
          </Button>
        </div>
      </Dialog.Content>
    </Dialog.Root>
  )
}
