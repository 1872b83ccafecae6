/*
 * Turns logo and file drawings into icons that behave alike in size. Each drawing goes once
 * through `sized`, as the module loads, and the resulting component is what gets exported.
 */
import type { ComponentType } from 'react'
import { cn } from 'tailwind-variants'
import { FileOutline, fileTypeIcon } from '../files/file-icons'
import type { Icon, IconProps } from './icons'
import {
  AppleLogo,
  ChromeLogo,
  DropboxLogo,
  GmailLogo,
  GoogleCalendarLogo,
  GoogleDriveLogo,
  GoogleLogo,
  NotchLogo,
  WindowsLogo,
} from './logo-icons'

/** As big as the icons of the library, whose size is in theme.css. */
function sized(Drawing: ComponentType<IconProps>): Icon {
  // `className` is taken out of the props first, so spreading the rest cannot overwrite the merged
  // classes. Each call of `sized` makes a new component type: calling it during a render would
  // remount the icon each time.
  return ({ className, ...rest }) => <Drawing className={cn('size-4', className)} {...rest} />
}

export const AppleLogoIcon = sized(AppleLogo)
export const WindowsLogoIcon = sized(WindowsLogo)
export const ChromeLogoIcon = sized(ChromeLogo)
export const DropboxLogoIcon = sized(DropboxLogo)
export const GmailLogoIcon = sized(GmailLogo)
export const GoogleLogoIcon = sized(GoogleLogo)
export const GoogleDriveLogoIcon = sized(GoogleDriveLogo)
export const GoogleCalendarLogoIcon = sized(GoogleCalendarLogo)
export const FileIcon = sized(FileOutline)
/**
 * `fileTypeIcon` returns a drawing component for its letters, which is then wrapped like the
 * logos.
 */
export const FileCsvIcon = sized(fileTypeIcon('C', 'S', 'V'))
export const FileDocIcon = sized(fileTypeIcon('D', 'O', 'C'))
export const FileJpgIcon = sized(fileTypeIcon('J', 'P', 'G'))
export const FilePdfIcon = sized(fileTypeIcon('P', 'D', 'F'))
export const FilePngIcon = sized(fileTypeIcon('P', 'N', 'G'))
export const FileTxtIcon = sized(fileTypeIcon('T', 'X', 'T'))
export const FileXlsIcon = sized(fileTypeIcon('X', 'L', 'S'))
export const NotchLogoIcon = sized(NotchLogo)
