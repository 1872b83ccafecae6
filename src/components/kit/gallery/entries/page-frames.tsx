/*
 * Shows two layout pieces inside small bordered boxes instead of on a full page: a centred public
 * page with a card, and an action that sticks to the bottom edge on a phone.
 */
import { cn } from 'tailwind-variants'
import { Button } from '../../actions/button'
import { Card } from '../../status/card'
import { MobileStickyAction, mobileStickyActionOffset } from '../../actions/mobile-sticky-action'
import { PublicPageFrame } from '../../foundations/public-page-frame'
import type { GalleryEntry } from '../entries'

/**
 * In the sticky example the outer box has a fixed height and clips, while the inner one scrolls.
 * The names can therefore move under the bar without taking it along. The offset class belongs on
 * the scrolling element, next to the content that the bar could cover.
 */
export const entry: GalleryEntry = {
  name: 'Page frames',
  group: 'Foundations',
  examples: {
    PublicPageFrame: () => (
      <PublicPageFrame className="min-h-96 rounded-xl border border-base-border">
        <Card className="grid w-full max-w-sm gap-3 text-center">
          <h4 className="text-lg font-semibold">You are connected</h4>
          <p className="text-sm text-base-foreground-muted">You can close this window now.</p>
        </Card>
      </PublicPageFrame>
    ),
    'MobileStickyAction: in place here, along the bottom edge of a phone': () => (
      // The transform keeps the fixed bar inside the example.
      <div className="relative h-48 translate-x-0 overflow-hidden rounded-xl border border-base-border">
        <div className={cn('h-full overflow-y-auto p-4', mobileStickyActionOffset)}>
          <header className="flex justify-end">
            <MobileStickyAction>
              <Button>New patient</Button>
            </MobileStickyAction>
          </header>
          {['Helen Marsh', 'Rosa Lind', 'Tomás Rey', 'Wendy Sato'].map((name) => (
            <p key={name} className="border-b border-base-border py-3 text-sm last:border-none">
              {name}
            </p>
          ))}
        </div>
      </div>
    ),
  },
}
