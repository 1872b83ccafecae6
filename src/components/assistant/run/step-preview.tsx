import { Collapsible } from '@/components/kit/data/collapsible'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { InputPreview, ResultPreview } from '@/services/assistant'
import { fileSizeText } from '../blocks/file-facts'
import { RowsPreview } from './rows-preview'

/** What went into a step, or what came out of it. */
export function StepPreview({ preview }: { preview: InputPreview | ResultPreview }) {
  switch (preview.type) {
    case 'query':
    case 'text':
      return <p className="whitespace-pre-line">{preview.text}</p>
    case 'stdout':
      return <Output text={preview.text.trimEnd()} />
    case 'code':
      return (
        <Collapsible.Root>
          <Collapsible.Trigger>{t('chat.timeline.showCode')}</Collapsible.Trigger>
          <Collapsible.Content>
            <Output text={preview.text} />
          </Collapsible.Content>
        </Collapsible.Root>
      )
    case 'fields':
      return (
        <dl className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-4 gap-y-1">
          {preview.items.map(({ label, value }, index) => (
            <div key={index} className="contents">
              <dt className="text-base-foreground-placeholder">{label}</dt>
              <dd>{value}</dd>
            </div>
          ))}
        </dl>
      )
    case 'items':
      return (
        <ul className="grid gap-1">
          {preview.items.map(({ label, detail }, index) => (
            <li key={index}>
              {label}
              {detail && <span className="text-base-foreground-placeholder"> {detail}</span>}
            </li>
          ))}
        </ul>
      )
    case 'files':
      return (
        <ul className="grid gap-1">
          {preview.files.map(({ name, size }, index) => (
            <li key={index} className="flex min-w-0 items-center gap-2">
              <Icons.FileText aria-hidden className="size-4 shrink-0 text-base-foreground-placeholder" />
              <span className="min-w-0">{name}</span>
              {size !== undefined && (
                <span className="shrink-0 text-xs text-base-foreground-placeholder">
                  {fileSizeText(size)}
                </span>
              )}
            </li>
          ))}
        </ul>
      )
    case 'rows':
      return <RowsPreview preview={preview} />
  }
}

const Output = ({ text }: { text: string }) => (
  <pre
    tabIndex={0}
    className="max-h-48 overflow-auto rounded-md bg-base-background-muted p-2 font-mono text-xs whitespace-pre-wrap focus-ring-inset"
  >
    {text}
  </pre>
)
