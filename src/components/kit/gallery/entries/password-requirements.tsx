/*
 * Shows the password checklist beneath the field it judges, with both joined through one
 * react-hook-form instance.
 */
import { useForm } from 'react-hook-form'
import { Input } from '../../forms/input'
import { Label } from '../../forms/label'
import { PasswordRequirements } from '../../forms/password-requirements'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'PasswordRequirements',
  group: 'Forms',
  examples: {
    'Under a new password': function Example() {
      // The example is a function with a capitalised name because it calls a hook. register and
      // control come from the same form, and both sides must name the field "password" for the
      // list to follow the typing.
      const { control, register } = useForm({ defaultValues: { password: 'Quiet7' } })
      return (
        <div className="grid max-w-md gap-3">
          <Label htmlFor="new-password">New password</Label>
          <Input id="new-password" autoComplete="new-password" {...register('password')} />
          <PasswordRequirements control={control} name="password" />
        </div>
      )
    },
  },
}
