import { createContext, useContext, type ComponentProps, type ReactNode } from 'react'
import { ErrorCode, useDropzone, type Accept, type DropzoneState, type FileError } from 'react-dropzone'
import { cn } from 'tailwind-variants'
import { t } from '@/i18n'

/** A refused file, and why: see `ErrorCode` of the drop zone. */
type FileRejection = { file: File; errors: readonly FileError[] }

/** An area onto which files are dropped, or which opens the system's file dialog. */
export const FileDropzone = { Root, DropArea }

type FileDropzoneContextValue = DropzoneState & {
  disabled: boolean
  errorMessages: Record<ErrorCode, string>
  isSingleFileError: (code: string) => boolean
  isGlobalFilesError: (code: string) => boolean
}

const FileDropzoneContext = createContext<FileDropzoneContextValue | null>(null)

export function useFileDropzoneContext(): FileDropzoneContextValue {
  const context = useContext(FileDropzoneContext)
  if (!context) {
    throw new Error('useFileDropzoneContext can only be used inside a FileDropzoneContext.Provider')
  }
  return context
}

const SINGLE_FILE_ERRORS: string[] = [
  ErrorCode.FileInvalidType,
  ErrorCode.FileTooLarge,
  ErrorCode.FileTooSmall,
]
const GLOBAL_FILES_ERRORS: string[] = [ErrorCode.TooManyFiles]

const isSingleFileError = (code: string) => SINGLE_FILE_ERRORS.includes(code)
const isGlobalFilesError = (code: string) => GLOBAL_FILES_ERRORS.includes(code)

type RootProps = {
  /** MIME types with their extensions; without it anything is accepted. */
  accept?: Accept
  /** 0 is no limit; 1 also lets the file dialog choose only one. */
  maxFiles?: number
  maxSize?: number
  disabled?: boolean
  /** Only a click or a key opens the file dialog; drops are ignored. */
  noDrag?: boolean
  onFilesChange?: (accepted: File[], rejections: FileRejection[]) => void
  className?: string
  children: ReactNode
}

function Root({
  accept,
  maxFiles = 0,
  maxSize,
  disabled = false,
  noDrag = false,
  onFilesChange,
  className,
  children,
}: RootProps) {
  const dropzone = useDropzone({
    accept,
    maxFiles,
    maxSize,
    disabled,
    noDrag,
    noPaste: noDrag,
    multiple: maxFiles !== 1,
    onDrop(accepted, rejections) {
      // A form that is being sent is switched off, which keeps no file from being dropped.
      if (dropzone.rootRef.current?.closest('fieldset:disabled')) return
      onFilesChange?.(...withoutPartOfTooMany(accepted, rejections))
    },
  })
  const context = {
    ...dropzone,
    disabled,
    errorMessages: {
      [ErrorCode.TooManyFiles]: t('form.errors.tooManyFiles'),
      [ErrorCode.FileInvalidType]: t('form.errors.invalidFileType'),
      [ErrorCode.FileTooLarge]: t('form.errors.fileTooLarge'),
      [ErrorCode.FileTooSmall]: t('form.errors.fileTooSmall'),
    },
    isSingleFileError,
    isGlobalFilesError,
  }
  return (
    <FileDropzoneContext value={context}>
      <div data-slot="file-dropzone" className={cn('flex flex-col gap-4', className)}>
        {children}
      </div>
    </FileDropzoneContext>
  )
}

/** The drop zone takes the first files of too many; nobody chose those, so none are taken. */
function withoutPartOfTooMany(
  accepted: File[],
  rejections: FileRejection[],
): [accepted: File[], rejections: FileRejection[]] {
  const tooMany = rejections.flatMap(({ errors }) => errors).find(({ code }) => isGlobalFilesError(code))
  if (!tooMany) return [accepted, rejections]
  return [[], [...accepted.map((file) => ({ file, errors: [tooMany] })), ...rejections]]
}

function DropArea({ className, children }: Pick<ComponentProps<'button'>, 'className' | 'children'>) {
  const { getRootProps, getInputProps, isDragReject, disabled } = useFileDropzoneContext()
  return (
    <button
      {...getRootProps({ role: 'button' })}
      type="button"
      data-slot="file-dropzone-drop-area"
      aria-disabled={disabled}
      data-disabled={disabled}
      className={cn(
        'flex w-full flex-col items-center gap-2 rounded-xl border border-dashed border-base-ring/60 bg-base-background p-8 text-center text-sm text-base-foreground-muted focus-ring transition-colors',
        disabled ? 'cursor-not-allowed opacity-50' : 'hover:bg-base-background-hover',
        isDragReject && 'border-danger-ring bg-danger-background-subtle',
        className,
      )}
    >
      {/* Not drawn at all, so that no control stands inside the button. */}
      <input {...getInputProps({ style: { display: 'none' } })} />
      {children}
    </button>
  )
}
