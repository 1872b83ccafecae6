import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import type { FileExtension } from '@/services/patient-files/records'
import { fileExtension } from '@/utils/files/file-extension'

type IconName = keyof typeof Icons

/** Of every accepted kind, and of the older ones that the assistant's sources may have. */
const ICONS: Record<FileExtension | 'doc' | 'xls', IconName> = {
  csv: 'FileCsvIcon',
  doc: 'FileDocIcon',
  docx: 'FileDocIcon',
  jpeg: 'FileJpgIcon',
  jpg: 'FileJpgIcon',
  json: 'FileIcon',
  markdown: 'FileIcon',
  md: 'FileIcon',
  pdf: 'FilePdfIcon',
  png: 'FilePngIcon',
  tif: 'FileImage',
  tiff: 'FileImage',
  tsv: 'FileCsvIcon',
  txt: 'FileTxtIcon',
  xls: 'FileXlsIcon',
  xlsx: 'FileXlsIcon',
}
const ICON_BY_EXTENSION = new Map<string, IconName>(Object.entries(ICONS))

const ICON_BY_MIME_PART: [part: string, icon: IconName][] = [
  ['pdf', 'FilePdfIcon'],
  ['csv', 'FileCsvIcon'],
  ['spreadsheet', 'FileXlsIcon'],
  ['excel', 'FileXlsIcon'],
  ['word', 'FileDocIcon'],
  ['png', 'FilePngIcon'],
  ['jpeg', 'FileJpgIcon'],
  ['text/plain', 'FileTxtIcon'],
]

const PICTURE_EXTENSIONS = new Set(['gif', 'svg', 'webp', 'bmp', 'heic', 'avif'])

interface TypedFile {
  name?: string | null
  mimeType?: string | null
}

function iconOf({ name, mimeType }: TypedFile): IconName {
  const extension = fileExtension(name ?? '') ?? ''
  const known =
    ICON_BY_EXTENSION.get(extension) ?? ICON_BY_MIME_PART.find(([part]) => mimeType?.includes(part))?.[1]
  if (known) return known
  const isPicture = mimeType?.startsWith('image/') || PICTURE_EXTENSIONS.has(extension)
  return isPicture ? 'FileImage' : 'FileIcon'
}

type FileTypeBadgeProps = TypedFile & { isFailed?: boolean; className?: string }

export function FileTypeBadge({ isFailed = false, className, ...file }: FileTypeBadgeProps) {
  const TypeIcon = Icons[iconOf(file)]
  return (
    <span
      data-slot="file-type-badge"
      aria-hidden
      className={cn(
        'grid size-8 shrink-0 place-items-center rounded-lg [&_svg]:size-5',
        isFailed
          ? 'bg-danger-background-subtle text-danger-foreground-subtle'
          : 'bg-brand-background-subtle text-brand-foreground-subtle',
        className,
      )}
    >
      <TypeIcon />
    </span>
  )
}
