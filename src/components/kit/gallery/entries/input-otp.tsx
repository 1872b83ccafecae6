/*
 * Shows a one-time-code field partly filled, full but marked invalid, and disabled. Each example
 * mounts its own Example, which keeps the typed code in state and hands it back to the field.
 */
import { useState } from 'react'
import { InputOTP } from '../../forms/input-otp'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'InputOTP',
  group: 'Forms',
  examples: {
    'Six digits': () => <Example label="Code" codeAtFirst="204" />,
    Invalid: () => <Example label="Wrong code" codeAtFirst="204816" isInvalid />,
    Disabled: () => <Example label="Disabled code" codeAtFirst="20" isDisabled />,
  },
}

type ExampleProps = { label: string; codeAtFirst: string; isInvalid?: boolean; isDisabled?: boolean }

function Example({ label, codeAtFirst, isInvalid, isDisabled }: ExampleProps) {
  // The prop only seeds the state, so typing is never overwritten by it. With "204", three of the
  // six slots have a character to show; the slot count and maxLength must stay equal.
  const [code, setCode] = useState(codeAtFirst)
  return (
    <InputOTP.Root
      maxLength={6}
      value={code}
      onChange={setCode}
      aria-label={label}
      aria-invalid={isInvalid}
      disabled={isDisabled}
    >
      <InputOTP.Group>
        {Array.from({ length: 6 }, (_, index) => (
          <InputOTP.Slot key={index} index={index} />
        ))}
      </InputOTP.Group>
    </InputOTP.Root>
  )
}
