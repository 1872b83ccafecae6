/*
 * Shows surfaces and rows that hold content: cards at four levels, a card with a header and
 * action, transcript lines and a list of changes. The examples are static; the button in the card
 * has no handler.
 */
import { Button } from '../../actions/button'
import { Card } from '../../status/card'
import { ChangeListItem } from '../../status/change-list-item'
import { Eyebrow } from '../../status/eyebrow'
import { Icons } from '../../foundations/icons'
import { TranscriptLine } from '../../data/transcript-line'
import type { GalleryEntry } from '../entries'

/**
 * The levels are marked as const so that each keeps its literal type; as plain strings they would
 * not fit a prop that accepts only certain names. The muted background behind the cards helps to
 * tell the levels apart.
 */
export const entry: GalleryEntry = {
  name: 'Card, transcript, list rows',
  group: 'Status',
  examples: {
    'Card levels': () => (
      <div className="grid gap-4 rounded-xl bg-base-background-muted p-4 sm:grid-cols-2 lg:grid-cols-4">
        {(['lowest', 'low', 'base', 'highest'] as const).map((level) => (
          <Card key={level} level={level}>
            <Eyebrow>{level}</Eyebrow>
            <p className="text-sm">Seen on Tuesday</p>
          </Card>
        ))}
      </div>
    ),
    'Card with a heading': () => (
      <Card className="max-w-md border border-base-border">
        <Card.Header>
          <Card.Title as="h3">Allergies</Card.Title>
          <Card.Description>As told by the patient</Card.Description>
          <Card.Action>
            <Button size="sm" variant="secondary">
              Add
            </Button>
          </Card.Action>
        </Card.Header>
        <Card.Content className="text-sm">Penicillin, since childhood</Card.Content>
      </Card>
    ),
    // Only the second line is active, so the two looks can be compared side by side.
    TranscriptLine: () => (
      <div className="grid max-w-xl gap-4">
        <TranscriptLine speaker="Clinician">How have you slept since we changed the dose?</TranscriptLine>
        <TranscriptLine speaker="Patient" isActive>
          Better. I still wake up around four, but I fall asleep again
        </TranscriptLine>
      </div>
    ),
    // Here icon takes the component itself, not a rendered element as IconButton does elsewhere in
    // the gallery. The rows sit in a ul, and the last one shows the plain variant.
    ChangeListItem: () => (
      <ul className="grid max-w-md gap-4">
        <ChangeListItem icon={Icons.Users}>You see the patients of the whole clinic.</ChangeListItem>
        <ChangeListItem icon={Icons.LayoutTemplate}>Templates are shared with your team.</ChangeListItem>
        <ChangeListItem icon={Icons.ShieldCheck} variant="plain">
          One agreement covers everyone.
        </ChangeListItem>
      </ul>
    ),
  },
}
