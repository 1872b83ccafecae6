/*
 * Shows the accordion and the collapsible in the component gallery. The gallery loads this module
 * by its place in the folder and reads the export named `entry`, so that name must stay.
 */
import { Accordion } from '../../data/accordion'
import { Collapsible } from '../../data/collapsible'
import type { GalleryEntry } from '../entries'

/**
 * Each question serves as heading, React key and item value at once, so they must differ from one
 * another, and `defaultValue` below must repeat one of them exactly. The order counts too: the
 * item at index 2, the third, is the disabled one.
 */
const questions = {
  'Who can see my notes?': 'You, and the members of your care team with whom you share the patient.',
  'Is the audio kept?': 'It is deleted once the transcript is complete.',
  'Can I record without a connection?': 'Yes. What you record is kept on this device and sent later.',
}

export const entry: GalleryEntry = {
  name: 'Accordion, Collapsible',
  group: 'Data',
  examples: {
    'One open at a time': () => (
      <Accordion.Root type="single" collapsible defaultValue="Who can see my notes?" className="max-w-lg">
        {Object.entries(questions).map(([question, answer], index) => (
          <Accordion.Item key={question} value={question} disabled={index === 2}>
            <Accordion.Header>
              <Accordion.Trigger>{question}</Accordion.Trigger>
            </Accordion.Header>
            <Accordion.Content>{answer}</Accordion.Content>
          </Accordion.Item>
        ))}
      </Accordion.Root>
    ),
    'Collapsible, for one line': () => (
      <Collapsible.Root>
        <Collapsible.Trigger>Worked 12 s</Collapsible.Trigger>
        <Collapsible.Content>
          <p className="py-2 text-sm">Read the last three lab results</p>
        </Collapsible.Content>
      </Collapsible.Root>
    ),
  },
}
