import { EditorContent, type Editor } from '@tiptap/react'
import { ShimmerText } from '@/components/kit/status/shimmer-text'
import { t } from '@/i18n'
import { ComposerPlaceholderText, type PlaceholderTexts } from './composer-placeholder-text'

type ComposerFieldProps = PlaceholderTexts & { editor: Editor; isEmpty: boolean; isWriting: boolean }

export const ComposerField = ({ editor, isEmpty, isWriting, ...texts }: ComposerFieldProps) => (
  // However long the name of a patient in it is, it makes no page wider.
  <div className="relative contain-inline-size">
    <EditorContent editor={editor} />
    {isEmpty && (
      <div
        aria-hidden
        className="pointer-events-none absolute inset-x-0 top-1 truncate text-base text-base-foreground-placeholder"
      >
        {isWriting ? (
          <ShimmerText>{t('chat.handoffWriting')}</ShimmerText>
        ) : (
          <ComposerPlaceholderText {...texts} />
        )}
      </div>
    )}
  </div>
)
