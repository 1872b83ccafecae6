import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { ImagePages } from './image-pages'

// Small pages, one half black and the other white, as scanners write them.
const ZIP =
  'SUkqACIAAAB4nOXHMQEAAADCoPUvjUHko6oK4O0DBmJ/gQ0AAAEDAAEAAAAQAAAAAQEDAAEAAAAQAAAAAgEDAAEAAAAIAAAAAwED' +
  'AAEAAAAIAAAABgEDAAEAAAABAAAACgEDAAEAAAABAAAAEQEEAAEAAAAIAAAAEgEDAAEAAAABAAAAFQEDAAEAAAABAAAAFgEDAAEA' +
  'AAAQAAAAFwEEAAEAAAAaAAAAHAEDAAEAAAABAAAAKQEDAAIAAAAAAAEAAAAAAA=='
const GREY_JPEG =
  'SUkqAC4AAAD/2P/AAAsIABAAEAEBEQD/2gAIAQEAAD8A+f6+/wCvgCvv+v/ZAA4AAAEDAAEAAAAQAAAAAQEDAAEAAAAQAAAAAgED' +
  'AAEAAAAIAAAAAwEDAAEAAAAHAAAABgEDAAEAAAABAAAACgEDAAEAAAABAAAAEQEEAAEAAAAIAAAAEgEDAAEAAAABAAAAFQEDAAEA' +
  'AAABAAAAFgEDAAEAAAAQAAAAFwEEAAEAAAAlAAAAHAEDAAEAAAABAAAAKQEDAAIAAAAAAAEAWwEHACEBAADcAAAAAAAAAP/Y/9sA' +
  'QwAIBgYHBgUIBwcHCQkICgwUDQwLCwwZEhMPFB0aHx4dGhwcICQuJyAiLCMcHCg3KSwwMTQ0NB8nOT04MjwuMzQy/8QAHwAAAQUB' +
  'AQEBAQEAAAAAAAAAAAECAwQFBgcICQoL/8QAtRAAAgEDAwIEAwUFBAQAAAF9AQIDAAQRBRIhMUEGE1FhByJxFDKBkaEII0KxwRVS' +
  '0fAkM2JyggkKFhcYGRolJicoKSo0NTY3ODk6Q0RFRkdISUpTVFVWV1hZWmNkZWZnaGlqc3R1dnd4eXqDhIWGh4iJipKTlJWWl5iZ' +
  'mqKjpKWmp6ipqrKztLW2t7i5usLDxMXGx8jJytLT1NXW19jZ2uHi4+Tl5ufo6erx8vP09fb3+Pn6/9k='
/** On its side, and with lines twice as far apart as its points. */
const FAX =
  'SUkqABAAAAAmov///gAgAhAAAAEDAAEAAAAQAAAAAQEDAAEAAAAIAAAAAgEDAAEAAAABAAAAAwEDAAEAAAAEAAAABgEDAAEAAAAA' +
  'AAAACgEDAAEAAAABAAAAEQEEAAEAAAAIAAAAEgEDAAEAAAAGAAAAFQEDAAEAAAABAAAAFgEDAAEAAAAIAAAAFwEEAAEAAAAIAAAA' +
  'GgEFAAEAAADWAAAAGwEFAAEAAADeAAAAHAEDAAEAAAABAAAAKAEDAAEAAAACAAAAKQEDAAIAAAAAAAEAAAAAAMwAAAABAAAAZgAA' +
  'AAEAAAA='
/** Compressed in a way that the decoder doesn't know. */
const ZSTD =
  'SUkqAB4AAAAotS/9AGBtAAAQAP8DAO2ZFEA+MscGDQAAAQMAAQAAABAAAAABAQMAAQAAABAAAAACAQMAAQAAAAgAAAADAQMAAQAA' +
  'AFDDAAAGAQMAAQAAAAEAAAAKAQMAAQAAAAEAAAARAQQAAQAAAAgAAAASAQMAAQAAAAEAAAAVAQMAAQAAAAEAAAAWAQMAAQAAABAA' +
  'AAAXAQQAAQAAABYAAAAcAQMAAQAAAAEAAAApAQMAAgAAAAAAAQAAAAAA'

/** What the page shows in its corners: top left, top right and bottom left. */
async function readCorners(file: string) {
  const blob = new Blob([Uint8Array.from(atob(file), (sign) => sign.charCodeAt(0))])
  const { container } = await render(
    <ImagePages blob={blob} isCompact={false} width={800} loading="loading" fallback="no preview" />,
  )
  await expect.poll(() => container.textContent).not.toBe('loading')
  const picture = container.querySelector('img')
  if (!picture) return container.textContent
  await picture.decode()
  const { naturalWidth: width, naturalHeight: height } = picture
  const context = new OffscreenCanvas(width, height).getContext('2d')
  context?.drawImage(picture, 0, 0)
  const isWhite = (x: number, y: number) => (context?.getImageData(x, y, 1, 1).data[0] ?? 0) > 128
  return [width, height, isWhite(1, 1), isWhite(width - 2, 1), isWhite(1, height - 2)]
}

test.each([
  ['ZIP-compressed', ZIP, [16, 16, false, true, false]],
  ['grey JPEG', GREY_JPEG, [16, 16, false, true, false]],
  ['fax', FAX, [16, 16, false, false, true]],
  ['unknown', ZSTD, 'no preview'],
])('a page of a %s TIFF is shown as it was scanned, or not at all', async (_, file, shown) => {
  expect(await readCorners(file)).toEqual(shown)
})
