/*
 * Draws every icon in the set, then the box and the badge that frame one. The icon grid reads the
 * `Icons` object itself, so a new icon appears without a change here; hovering shows its name
 * through `title`.
 */
import { IconBadge } from '../../status/icon-badge'
import { IconBox } from '../../status/icon-box'
import { Icons } from '../../foundations/icons'
import { SIZE } from '../../foundations/size'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'Icons',
  group: 'Foundations',
  examples: {
    'All icons': () => (
      <div className="grid grid-cols-[repeat(auto-fill,minmax(2.25rem,1fr))] gap-1">
        {Object.entries(Icons).map(([name, Icon]) => (
          <span key={name} title={name} className="grid h-9 place-items-center">
            <Icon className="size-5" />
          </span>
        ))}
      </div>
    ),
    // Sizes come from `SIZE`, while tones are listed by hand. The two lists are separate arrays,
    // so their keys can't clash.
    IconBox: () => (
      <Row>
        {Object.values(SIZE).map((size) => (
          <IconBox key={size} size={size}>
            <Icons.FileText />
          </IconBox>
        ))}
        {(['default', 'brand', 'success', 'danger'] as const).map((tone) => (
          <IconBox key={tone} tone={tone} size={SIZE.LARGE}>
            <Icons.FileText />
          </IconBox>
        ))}
      </Row>
    ),
    // Unlike the box, which wraps an icon element, the badge takes the icon component and renders
    // it itself.
    IconBadge: () => (
      <Row>
        {(['brand', 'success', 'danger'] as const).map((tone) => (
          <IconBadge key={tone} tone={tone} icon={Icons.Check} />
        ))}
        <IconBadge size="lg" icon={Icons.ShieldCheck} />
      </Row>
    ),
  },
}
