import { useRef } from 'react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { useLastPresent } from '@/hooks/use-last-present'
import { t } from '@/i18n'
import { isDesktopMac } from '@/utils/client-environment'
import { saveBlobAsFile } from '@/utils/files/save-blob-as-file'
import { FileTypeBadge } from './file-type-badge'
import { FileViewerBody, type FileContentQuery } from './file-viewer-body'
import type { ViewerFile } from './viewer-file'
import { ViewerFileContent } from './viewer-file-content'

const FILE_VIEWER_MAX_WIDTH = 900

type FileViewerDialogProps = { file: ViewerFile | null; onClose: () => void }

/** Shows a file over the whole window, for as long as there is one. */
export function FileViewerDialog({ file, onClose }: FileViewerDialogProps) {
  const shown = useLastPresent(file)
  const pages = useRef<HTMLDivElement>(null)
  return (
    <Dialog.Root open={file !== null} onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Content
        size="screen"
        closeClassName="top-3"
        aria-describedby={undefined}
        onOpenAutoFocus={(event) => {
          // So that the keys scroll at once.
          event.preventDefault()
          pages.current?.focus()
        }}
      >
        {shown && (
          <ViewerFileContent
            file={shown}
            render={(query) => (
              <>
                <ViewerHeader file={shown} query={query} />
                <div
                  ref={pages}
                  data-file-viewer
                  tabIndex={0}
                  className="flex min-h-0 grow flex-col overflow-auto bg-base-background-muted p-4 focus-ring-inset md:p-8"
                >
                  <FileViewerBody file={shown} query={query} maxWidth={FILE_VIEWER_MAX_WIDTH} />
                </div>
              </>
            )}
          />
        )}
      </Dialog.Content>
    </Dialog.Root>
  )
}

const ViewerHeader = ({ file, query: { data } }: { file: ViewerFile; query: FileContentQuery }) => (
  <header
    className={cn(
      'ph-no-capture flex items-center gap-3 border-b border-base-border py-3 pr-14 pl-4',
      // The buttons of the window lie there.
      isDesktopMac && 'pl-20',
    )}
  >
    <FileTypeBadge name={file.name} mimeType={file.mimeType} />
    <Dialog.Title className="min-w-0 grow truncate border-0 pb-0 text-base group-data-dismissible/dialog:pr-0">
      {file.name}
    </Dialog.Title>
    <Button
      variant="secondary"
      size="sm"
      PrefixIcon={<Icons.Download />}
      disabled={!data}
      onClick={() => data && saveBlobAsFile(data, file.name)}
    >
      {t('fileViewer.download')}
    </Button>
  </header>
)
