import { decode, decodeImage, toRGBA8 } from 'utif2'
import { answerQuestions } from '@/utils/ask-worker'

export interface TiffQuestion {
  file: ArrayBuffer
  maxPages: number
}

/** The pages of a TIFF as PNGs: browsers show no TIFF themselves. */
answerQuestions(async ({ file, maxPages }: TiffQuestion): Promise<Blob[]> => {
  const pages: Blob[] = []
  for (const page of decode(file).slice(0, maxPages)) {
    decodeImage(file, page)
    const { width, height } = page
    if (!(width > 0 && height > 0)) continue
    const canvas = new OffscreenCanvas(width, height)
    const context = canvas.getContext('2d')
    if (!context) throw new Error('Nothing can be drawn here')
    context.putImageData(new ImageData(new Uint8ClampedArray(toRGBA8(page)), width, height), 0, 0)
    pages.push(await canvas.convertToBlob())
  }
  if (pages.length === 0) throw new Error('TIFF has no drawable pages')
  return pages
})
