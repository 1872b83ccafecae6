/** Pictures for the browser tab, 64 by 64 pixels, as data addresses. */
const SIZE = 64
const CENTER = SIZE / 2

const LEVEL_BARS = 4
const BAR_WIDTH = 8
const BAR_GAP = (SIZE - LEVEL_BARS * BAR_WIDTH) / (LEVEL_BARS + 1)
const BAR_MIN_HEIGHT = 14
const BAR_MAX_HEIGHT = 44
const BAR_RADIUS = 4

type Bar = Record<'x' | 'width' | 'height', number>

export interface BarsShape {
  bars: readonly Bar[]
  hasRing: boolean
}

const clamped = (level: number) => Math.min(1, Math.max(0, level))

/** The latest levels between 0 and 1, from left to right; the square root lets quiet speech show. */
export const levelShape = (levels: readonly number[]): BarsShape => ({
  hasRing: false,
  bars: levels.slice(-LEVEL_BARS).map((level, index) => ({
    x: BAR_GAP + index * (BAR_WIDTH + BAR_GAP),
    width: BAR_WIDTH,
    height: BAR_MIN_HEIGHT + Math.sqrt(clamped(level)) * (BAR_MAX_HEIGHT - BAR_MIN_HEIGHT),
  })),
})

export const PAUSE_SHAPE: BarsShape = {
  hasRing: true,
  bars: [21.5, 35.5].map((x) => ({ x, width: 7, height: 24 })),
}

/** The colour that the page gives to a role, for example `--danger-background`. */
const colorOf = (variable: string) => getComputedStyle(document.documentElement).getPropertyValue(variable)

let sheet: CanvasRenderingContext2D | null = null

/** All are drawn on one sheet, which stays in memory: a recording draws ten a second. */
function draw(paint: (context: CanvasRenderingContext2D) => void) {
  sheet ??= document.createElement('canvas').getContext('2d', { willReadFrequently: true })
  if (!sheet) return null
  // Setting the size wipes the sheet, even where it stays the same.
  sheet.canvas.width = sheet.canvas.height = SIZE
  paint(sheet)
  return sheet.canvas.toDataURL('image/png')
}

/** The tab strip follows the computer's colours, not the page's. Those two are the same in every theme. */
const barColors = new Map<boolean, string>()

function barColor(isDark: boolean) {
  const color = barColors.get(isDark) ?? colorOf(isDark ? '--white-100' : '--brand-950')
  barColors.set(isDark, color)
  return color
}

export const drawBars = ({ bars, hasRing }: BarsShape, isDark: boolean) =>
  draw((context) => {
    const color = barColor(isDark)
    context.fillStyle = color
    context.strokeStyle = color
    for (const { x, width, height } of bars) {
      context.beginPath()
      context.roundRect(x, CENTER - height / 2, width, height, BAR_RADIUS)
      context.fill()
    }
    if (!hasRing) return
    context.lineWidth = 5
    context.beginPath()
    context.arc(CENTER, CENTER, 28, 0, 2 * Math.PI)
    context.stroke()
  })

export const drawCrossedOutMicrophone = () =>
  draw((context) => {
    context.strokeStyle = colorOf('--danger-ring')
    context.lineWidth = 5
    context.lineCap = 'round'
    context.beginPath()
    context.roundRect(23, 6, 18, 30, 9)
    context.moveTo(49, 28)
    context.arc(32, 28, 17, 0, Math.PI)
    for (const [fromX, fromY, toX, toY] of MICROPHONE_LINES) {
      context.moveTo(fromX, fromY)
      context.lineTo(toX, toY)
    }
    context.stroke()
  })

/** Stem, base, and the line across. */
const MICROPHONE_LINES = [
  [32, 45, 32, 56],
  [22, 57, 42, 57],
  [9, 9, 55, 55],
] as const

/** The page's own picture with a dot in its corner. Rejects when that picture cannot be loaded. */
export async function drawStatusDot(ownFavicon: string, colorVariable: string) {
  const picture = new Image()
  picture.src = ownFavicon
  await picture.decode()
  return draw((context) => {
    const scale = SIZE / Math.max(picture.width, picture.height)
    const [width, height] = [picture.width * scale, picture.height * scale]
    context.drawImage(picture, CENTER - width / 2, CENTER - height / 2, width, height)
    context.beginPath()
    context.arc(SIZE - 16, 16, 14, 0, 2 * Math.PI)
    context.fillStyle = colorOf(colorVariable)
    context.fill()
    context.lineWidth = 4
    context.strokeStyle = colorOf('--base-background')
    context.stroke()
  })
}
