import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Icons } from '@/components/kit/foundations/icons'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { Skeleton } from '@/components/kit/status/skeleton'
import { SettingsRow } from '@/components/settings/settings-row'
import { t } from '@/i18n'
import {
  DICTIONARY_MAX_WORDS,
  dictionaryWordSchema,
  isSameWord,
  useChangeDictateDictionary,
  useDictateDictionary,
} from '@/services/dictation'

export function DictionarySection() {
  const { data: words, isFetching, refetch } = useDictateDictionary()
  return (
    <SettingsRow
      title={t('dictate.settings.dictionary.title')}
      description={t('dictate.settings.dictionary.description')}
      footerContent={
        words ? (
          <DictionaryEditor words={words} />
        ) : isFetching ? (
          <div
            role="status"
            aria-busy
            aria-label={t('dictate.settings.dictionary.title')}
            className="grid gap-2"
          >
            <Skeleton className="h-8" />
            <Skeleton className="h-8" />
          </div>
        ) : (
          <div
            role="alert"
            className="grid justify-items-start gap-2 rounded-lg bg-base-background-muted p-3 text-sm"
          >
            {t('dictate.settings.dictionary.loadError')}
            <Button variant="secondary" size="sm" onClick={() => void refetch()}>
              {t('dictate.settings.dictionary.retry')}
            </Button>
          </div>
        )
      }
    />
  )
}

function DictionaryEditor({ words }: { words: readonly string[] }) {
  const { mutate: changeDictionary, isPending } = useChangeDictateDictionary()
  const form = useSchemaForm({ schema: dictionaryWordSchema, defaultValues: { word: '' } })
  const onError = () => notifyToast('error', t('dictate.settings.dictionary.saveError'))

  const add = form.handleSubmit(({ word }) => {
    const refusal = refusalOf(word, words)
    if (refusal) form.setError('word', { message: refusal })
    else changeDictionary({ add: word }, { onSuccess: () => form.reset(), onError })
  })

  return (
    <div className="grid gap-3">
      <FormFrame className="flex items-start gap-2" isSending={isPending} onSubmit={add}>
        <FormField
          control={form.control}
          name="word"
          label={t('dictate.settings.dictionary.inputLabel')}
          isLabelHidden
          className="w-full md:max-w-sm"
        >
          {(field) => (
            <Input {...field} size="xs" placeholder={t('dictate.settings.dictionary.placeholder')} />
          )}
        </FormField>
        <Button type="submit" variant="secondary" size="sm" PrefixIcon={<Icons.Plus />} isLoading={isPending}>
          {t('dictate.settings.dictionary.add')}
        </Button>
      </FormFrame>
      {words.length === 0 ? (
        <p className="text-sm text-base-foreground-muted">{t('dictate.settings.dictionary.empty')}</p>
      ) : (
        <ul className="max-h-80 divide-y divide-base-border overflow-y-auto rounded-lg border border-base-border">
          {words.map((word) => (
            <li key={word} className="flex items-center gap-2 px-3 py-1 text-sm">
              <span title={word} className="min-w-0 grow truncate">
                {word}
              </span>
              <IconButton
                size="sm"
                icon={<Icons.X />}
                aria-label={t('dictate.settings.dictionary.remove', { word })}
                disabled={isPending}
                onClick={() => changeDictionary({ remove: word }, { onError })}
              />
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}

function refusalOf(word: string, words: readonly string[]) {
  if (words.some((known) => isSameWord(known, word))) return t('dictate.settings.dictionary.errors.duplicate')
  return words.length >= DICTIONARY_MAX_WORDS
    ? t('dictate.settings.dictionary.errors.full', { max: DICTIONARY_MAX_WORDS })
    : undefined
}
