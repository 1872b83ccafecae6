import { useState } from 'react'
import { Button, buttonVariants } from '@/components/kit/actions/button'
import { Tabs } from '@/components/kit/data/tabs'
import { FileDropzone } from '@/components/kit/files/file-dropzone'
import { Icons } from '@/components/kit/foundations/icons'
import { TextArea } from '@/components/kit/text/text-area'
import { t } from '@/i18n'
import {
  TEMPLATE_SOURCE_ACCEPT,
  TEMPLATE_SOURCE_FILE_MAX_BYTES,
  TEMPLATE_SOURCE_TEXT_MAX_LENGTH,
} from '@/services/note-templates'

type TemplateSourceInputProps = {
  onFile: (file: File) => void
  onText: (text: string) => void
  /** With the code of what is wrong with the file. */
  onRejected: (code: string) => void
  onTabChosen: () => void
  /** Out of sight while an example is read, so that a pasted text is still there after a failure. */
  isHidden: boolean
}

/** An example note, as a file or as text. */
export function TemplateSourceInput({
  onFile,
  onText,
  onRejected,
  onTabChosen,
  isHidden,
}: TemplateSourceInputProps) {
  const [text, setText] = useState('')
  return (
    <Tabs.Root
      variant="segmented"
      defaultValue="upload"
      className={isHidden ? 'hidden' : undefined}
      onValueChange={onTabChosen}
    >
      <Tabs.List aria-label={t('noteTemplates.source.title')}>
        <Tabs.Trigger value="upload" onClick={onTabChosen}>
          <Icons.Upload />
          {t('noteTemplates.source.uploadTab')}
        </Tabs.Trigger>
        <Tabs.Trigger value="paste" onClick={onTabChosen}>
          <Icons.FileText />
          {t('noteTemplates.source.pasteTab')}
        </Tabs.Trigger>
      </Tabs.List>
      <Tabs.Content value="upload">
        <FileDropzone.Root
          accept={TEMPLATE_SOURCE_ACCEPT}
          maxFiles={1}
          maxSize={TEMPLATE_SOURCE_FILE_MAX_BYTES}
          onFilesChange={([file], [rejection]) => {
            const [error] = rejection?.errors ?? []
            if (error) onRejected(error.code)
            else if (file) onFile(file)
          }}
        >
          <FileDropzone.DropArea>
            <Icons.Upload aria-hidden className="size-6 text-brand-foreground-subtle" />
            <span className="font-semibold text-base-foreground">
              {t('noteTemplates.source.dropzoneTitle')}
            </span>
            <span>{t('noteTemplates.source.dropzoneFormats')}</span>
            <span className={buttonVariants({ variant: 'secondary', size: 'sm' })}>
              {t('noteTemplates.source.dropzoneButton')}
            </span>
            <span className="max-w-md text-xs">{t('noteTemplates.source.dropzoneHelper')}</span>
          </FileDropzone.DropArea>
        </FileDropzone.Root>
      </Tabs.Content>
      <Tabs.Content value="paste" className="grid justify-items-start gap-3">
        <TextArea
          rows={10}
          className="resize-y"
          aria-label={t('noteTemplates.source.pasteTab')}
          placeholder={t('noteTemplates.source.pastePlaceholder')}
          maxLength={TEMPLATE_SOURCE_TEXT_MAX_LENGTH}
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
        <Button disabled={text.trim() === ''} onClick={() => onText(text.trim())}>
          {t('noteTemplates.source.submit')}
        </Button>
      </Tabs.Content>
    </Tabs.Root>
  )
}
