// Draws every icon of the desktop application from its two sources. Run it when one of them has changed.
import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import { findOrInstallChromium } from '../chromium.ts'
import { icoFile } from './ico-file.ts'

const FOLDER = fileURLToPath(new URL('../../desktop/build-resources', import.meta.url))
const WINDOWS_SIZES = [16, 32, 48, 256]
const MAC_SIZES = [16, 32, 128, 256, 512]
const TRAY_WIDTHS = { 'trayTemplate.png': 16, 'trayTemplate@2x.png': 32 }
const TYPES: Record<string, string> = { '.svg': 'image/svg+xml', '.png': 'image/png' }

const browser = await chromium.launch({ executablePath: findOrInstallChromium() })
const page = await browser.newPage()

const pictures = []
for (const size of WINDOWS_SIZES) pictures.push({ size, png: await draw('icon-source.svg', size) })
writeFileSync(join(FOLDER, 'icon.ico'), icoFile(pictures))
for (const [name, width] of Object.entries(TRAY_WIDTHS)) {
  writeFileSync(join(FOLDER, name), await draw('tray-source.png', width))
}
if (process.platform === 'darwin') await writeMacIcon()
else console.log('icon.icns is made on macOS only.')
await browser.close()

async function writeMacIcon() {
  const set = join(FOLDER, 'icon.iconset')
  mkdirSync(set, { recursive: true })
  for (const size of MAC_SIZES) {
    writeFileSync(join(set, `icon_${size}x${size}.png`), await draw('icon-source.svg', size))
    writeFileSync(join(set, `icon_${size}x${size}@2x.png`), await draw('icon-source.svg', size * 2))
  }
  execFileSync('iconutil', ['--convert', 'icns', set])
  rmSync(set, { recursive: true })
}

/** One picture at a time: the page has one size. */
async function draw(source: string, width: number): Promise<Buffer> {
  const picture = readFileSync(join(FOLDER, source)).toString('base64')
  await page.setViewportSize({ width, height: width })
  await page.setContent(
    `<style>body { margin: 0 } img { display: block; width: 100vw; height: 100vh; object-fit: contain }</style>
    <img src="data:${TYPES[extname(source)]};base64,${picture}">`,
  )
  await page.locator('img').evaluate((image: HTMLImageElement) => image.decode())
  return page.screenshot({ omitBackground: true })
}
