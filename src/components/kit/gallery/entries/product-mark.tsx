/*
 * Shows the product logo in several sizes and forms, and the brand mark with its thinking state
 * switched on and off by a button.
 */
import { useState } from 'react'
import { AppLogo } from '../../foundations/app-logo'
import { BrandMark } from '../../foundations/brand-mark'
import { Button } from '../../actions/button'
import { ProductLogo } from '../../foundations/product-logo'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'Product mark',
  group: 'Foundations',
  examples: {
    // ProductLogo is sized by a height in numbers, AppLogo by a class.
    Logo: () => (
      <Row className="gap-8">
        <ProductLogo height={40} />
        <ProductLogo height={28} />
        <ProductLogo variant="mark" height={32} />
        <AppLogo className="size-6" />
      </Row>
    ),
    Thinking: ThinkingMark,
  },
}

function ThinkingMark() {
  // Starts as true so the thinking look is visible at once. Both marks read the same flag, so one
  // click changes the large and the default size together.
  const [isThinking, setThinking] = useState(true)
  return (
    <Row>
      <BrandMark className="size-12" isThinking={isThinking} />
      <BrandMark isThinking={isThinking} />
      <Button variant="secondary" size="sm" onClick={() => setThinking(!isThinking)}>
        {isThinking ? 'Stop' : 'Think'}
      </Button>
    </Row>
  )
}
