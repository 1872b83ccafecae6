/*
 * Stacks a badge and a checkbox in one grid cell and swaps them with CSS alone, so the row keeps
 * its layout. The checkbox stays mounted at zero opacity, so keyboard focus can still reach it and
 * thereby reveal it.
 */
import type { ReactNode } from 'react'
import { Checkbox } from '@/components/kit/forms/checkbox'
import { t } from '@/i18n'

type FileSelectMarkProps = {
  name: string
  badge: ReactNode
  isSelected: boolean
  /**
   * May be true for a row that is not selected itself. False becomes undefined on the element,
   * because the styles react to the presence of the attribute.
   */
  isSelecting: boolean
  onToggle: () => void
}

/** The badge of a row; a checkbox as soon as the row, or any selection, has somebody's attention. */
export const FileSelectMark = ({ name, badge, isSelected, isSelecting, onToggle }: FileSelectMarkProps) => (
  <span
    data-selecting={isSelecting || undefined}
    className="group/mark grid shrink-0 place-items-center *:col-start-1 *:row-start-1"
  >
    <span className="group-focus-within/row:invisible group-hover/row:invisible group-data-selecting/mark:invisible pointer-coarse:invisible">
      {badge}
    </span>
    <Checkbox
      aria-label={t('patientFiles.table.select', { name })}
      checked={isSelected}
      onCheckedChange={onToggle}
      className="opacity-0 group-focus-within/row:opacity-100 group-hover/row:opacity-100 group-data-selecting/mark:opacity-100 pointer-coarse:opacity-100"
    />
  </span>
)
