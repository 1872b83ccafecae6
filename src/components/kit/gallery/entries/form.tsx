/*
 * Shows one form with a text, date, time, select and text area field. The schema and the default
 * values go into `useSchemaForm`, and its `control` links each `FormField` to the value of that
 * name. Each field's render function then passes the value, handlers and ref on to the input it
 * draws. Submitting resolves at once and saves nothing.
 */
import { z } from 'zod'
import { Button } from '../../actions/button'
import { DatePicker } from '../../dates/date-picker'
import { TimePicker } from '../../dates/time-picker'
import { Form } from '../../forms/form'
import { FormField } from '../../forms/form-field'
import { Input } from '../../forms/input'
import { Select } from '../../forms/select'
import { useSchemaForm } from '../../forms/use-schema-form'
import { TextArea } from '../../text/text-area'
import type { GalleryEntry } from '../entries'

/**
 * An untouched form breaks the rule on `name`, because its default is an empty string. An empty
 * `day` passes, as the field's help text promises.
 */
const schema = z.object({
  name: z.string().min(1, { error: 'Enter a name.' }),
  day: z.string(),
  time: z.string(),
  kind: z.enum(['Allergy', 'Surgery']),
  comment: z.string(),
})

export const entry: GalleryEntry = {
  name: 'Form and FormField',
  group: 'Forms',
  examples: {
    'Every kind of field': function Example() {
      const form = useSchemaForm({
        schema,
        defaultValues: { name: '', day: '', time: '', kind: 'Allergy', comment: '' },
      })
      // Inputs that take the field props as they are get them spread. The time picker wants the
      // ref as `triggerRef`, and shows a prompt while its value is empty. The select splits them:
      // value and change handler go to the root, the rest to the trigger, which is the element
      // that takes focus.
      const { control } = form
      return (
        <Form
          form={form}
          onSubmit={() => Promise.resolve()}
          footer={<Button type="submit">Save</Button>}
          className="max-w-sm"
        >
          <FormField control={control} name="name" label="Name" isRequired>
            {(field) => <Input {...field} />}
          </FormField>
          <FormField control={control} name="day" label="Day" help="Leave it empty when you don't know">
            {(field) => <DatePicker {...field} />}
          </FormField>
          <FormField control={control} name="time" label="Time" isRequired>
            {({ ref, ...field }) => (
              <TimePicker {...field} triggerRef={ref} label={field.value || 'Select a time'} />
            )}
          </FormField>
          <FormField control={control} name="kind" label="Kind">
            {({ value, onChange, ...field }) => (
              <Select.Root value={value} onValueChange={onChange}>
                <Select.Trigger {...field}>
                  <Select.Value />
                </Select.Trigger>
                <Select.Content>
                  <Select.Item value="Allergy">Allergy</Select.Item>
                  <Select.Item value="Surgery">Surgery</Select.Item>
                </Select.Content>
              </Select.Root>
            )}
          </FormField>
          <FormField control={control} name="comment" label="Comment" isLabelHidden>
            {(field) => <TextArea {...field} placeholder="Comment" />}
          </FormField>
        </Form>
      )
    },
  },
}
