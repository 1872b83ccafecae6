/*
 * Shows the text field inside a labelled form, in each size of the kit, and in its read-only and
 * disabled states. The fields are uncontrolled: they start from defaultValue and keep what is
 * typed themselves, so no example needs state.
 */
import { FormError } from '../../forms/form-error'
import { IconButton } from '../../actions/icon-button'
import { Icons } from '../../foundations/icons'
import { Input } from '../../forms/input'
import { Label } from '../../forms/label'
import { SIZE } from '../../foundations/size'
import type { GalleryEntry } from '../entries'

/**
 * Ids tie the form together: each label's htmlFor repeats its field's id, and the password field's
 * aria-describedby repeats the id of the error. Change such a pair together, or the label or
 * message is no longer announced with its field.
 */
export const entry: GalleryEntry = {
  name: 'Input',
  group: 'Forms',
  examples: {
    'In a form': () => (
      <div className="grid max-w-sm gap-4">
        <div className="grid gap-1.5">
          <Label htmlFor="input-email" isRequired>
            Email
          </Label>
          <Input id="input-email" type="email" defaultValue="ada.reyes@clinic.example" />
        </div>
        <div className="grid gap-1.5">
          <Label htmlFor="input-password">Password</Label>
          <Input
            id="input-password"
            type="password"
            defaultValue="secret"
            aria-invalid
            aria-describedby="input-password-error"
            right={<IconButton size="sm" icon={<Icons.Eye />} aria-label="Show password" />}
          />
          <FormError id="input-password-error" errorMessage="Password is too short." />
        </div>
      </div>
    ),
    // Mapping over SIZE makes a size added there appear here by itself. These fields have no
    // visible label, so aria-label names them.
    Sizes: () => (
      <div className="grid max-w-sm gap-3">
        {Object.values(SIZE).map((size) => (
          <Input
            key={size}
            size={size}
            aria-label={`Search ${size}`}
            placeholder={`Search patients (${size})`}
            left={<Icons.Search />}
          />
        ))}
      </div>
    ),
    'Read-only, disabled': () => (
      <div className="grid max-w-sm gap-3">
        <Input aria-label="Read-only" readOnly defaultValue="https://halvend.example/r/7Q2M" size="sm" />
        <Input aria-label="Disabled" disabled defaultValue="Not available" size="sm" />
      </div>
    ),
  },
}
