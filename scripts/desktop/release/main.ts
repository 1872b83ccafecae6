// Builds the desktop application for one system and processor, on a Mac for Macs and on Windows for Windows:
//   npm run release:desktop -- --channel production --arch arm64 --publish
// Order: the programs and icons that only a Mac can make; shell and pages; the files beside them; the runtime around
// them; its switches; the signature; the installers.
import { execFileSync } from 'node:child_process'
import { cpSync, existsSync, mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { join, relative, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import packageJson from '../../../package.json' with { type: 'json' }
import { isSafeUpdateSite } from '../../../desktop/updates/update-site.ts'
import { isWebAddress } from '../../../desktop/windows/page-address.ts'
import { parseBuildSettings } from '../../../src/config/environment/env-schema.ts'
import { readBuildSettings } from '../../build-settings.ts'
import { buildShell } from '../build-shell.ts'
import { CHANNELS, environmentFile, findMissingSettings } from './environment-file.ts'
import { harden } from './harden.ts'
import { shipKeyboardHook, shipKeyboardHookSource } from './keyboard-hook.ts'
import { writeDiskImage, writeMacUpdate } from './mac-outputs.ts'
import { packagerOptions, shippedFiles } from './packager-options.ts'
import { publish } from './publish.ts'
import { namesOf, type Release } from './release.ts'
import { signMac } from './sign-mac.ts'
import { installTools, tool } from './tools.ts'
import { writeWindowsCopy, writeWindowsInstaller } from './windows-outputs.ts'

const { values } = parseArgs({
  options: {
    channel: { type: 'string', default: 'develop' },
    platform: { type: 'string', default: process.platform },
    arch: { type: 'string', default: process.arch },
    /** A runtime that lies here already, in place of a downloaded one. */
    runtime: { type: 'string' },
    publish: { type: 'boolean', default: false },
  },
})

const release = readRelease()
const { application } = namesOf(release.channel)
const folder = resolve('.cache/desktop-release', `${release.platform}-${release.arch}`)
const folders = {
  application: join(folder, 'application'),
  resources: join(folder, 'resources'),
  out: join(folder, 'package'),
}
const outputs = join(folder, 'outputs')
rmSync(folder, { recursive: true, force: true })
mkdirSync(outputs, { recursive: true })

if (release.platform === 'darwin') {
  await import('../helper-programs.ts')
  if (!existsSync('desktop/build-resources/icon.icns')) await import('../icons.ts')
}
await writeApplication()
const missing = writeResources()
installTools()

const options = packagerOptions(release, folders)
const [packaged = ''] = await tool('@electron/packager').packager({
  ...options,
  extraResource: options.extraResource.filter((file) => existsSync(file)),
  electronVersion: packageJson.devDependencies.electron,
  electronZipDir: values.runtime,
})
const icon = (name: string) => join(folders.resources, name)
if (release.platform === 'darwin') {
  const bundle = join(packaged, `${application}.app`)
  await harden(bundle)
  await signMac(bundle, folder, {
    identity: process.env.MAC_SIGNING_IDENTITY,
    notaryProfile: process.env.MAC_NOTARY_PROFILE,
  })
  writeMacUpdate(bundle, release, outputs)
  writeDiskImage(bundle, icon('icon.icns'), release, outputs)
} else {
  await harden(join(packaged, `${application}.exe`))
  writeWindowsCopy(packaged, release, outputs)
  // Elsewhere its tools need helpers of their own.
  if (process.platform === 'win32' || process.env.WINDOWS_INSTALLER_ANYWHERE === 'true') {
    await writeWindowsInstaller(packaged, icon('icon.ico'), release, outputs)
  }
}
if (values.publish) publish(outputs, icon('icon.ico'), release, process.env)

console.log(`\n${application} ${release.version} for ${release.platform} ${release.arch}: ${outputs}`)
if (missing.length > 0) console.warn(`Built without ${missing.join(', ')}: what needs them is switched off.`)

function readRelease(): Release {
  const { channel, platform, arch } = values
  const scheme = process.env.DEEP_LINK_SCHEME || CHANNELS[channel]?.scheme
  if (!scheme) throw new Error(`There is no channel "${channel}", only ${Object.keys(CHANNELS).join(', ')}.`)
  const unset = findMissingSettings(values, values.publish, process.env)
  if (unset.length > 0)
    throw new Error(`The ${channel} channel needs ${unset.join(' and ')}. Addresses stand there in full.`)
  if (platform !== 'darwin' && platform !== 'win32')
    throw new Error(`There is no application for ${platform}.`)
  if (arch !== 'arm64' && arch !== 'x64') throw new Error(`There is no application for ${arch} processors.`)
  const updateSite = process.env.UPDATE_SITE_URL?.replace(/\/$/, '')
  if (updateSite && !isSafeUpdateSite(updateSite)) throw new Error('UPDATE_SITE_URL has to begin with https.')
  // Pages without valid settings say what is wrong, and nothing else.
  const { API_URL } = parseBuildSettings(readBuildSettings(pagesOf(channel)))
  // The web application may name only a path of its own host. Installed pages have no host.
  if (!isWebAddress(API_URL)) throw new Error('API_URL has to be an address in full.')
  return { version: packageJson.version, channel, scheme, platform, arch, updateSite }
}

/** The settings that a channel's pages are built with. */
function pagesOf(channel: string): string {
  return CHANNELS[channel]?.pages ?? 'development'
}

/** The archive's contents: only what runs. */
async function writeApplication(): Promise<void> {
  await buildShell(join(folders.application, 'desktop/build'))
  shipKeyboardHook(release, folders.application)
  const pages = [
    '--mode',
    pagesOf(release.channel),
    '--base',
    './',
    '--outDir',
    // On Windows a shell reads it, which would end it at a blank in the folder's name.
    relative('', join(folders.application, 'dist')),
  ]
  execFileSync('vite', ['build', '--logLevel', 'warn', ...pages], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  const description = {
    name: packageJson.name,
    productName: application,
    version: release.version,
    type: 'module',
    main: 'desktop/build/main.js',
  }
  writeFileSync(join(folders.application, 'package.json'), JSON.stringify(description, null, 2))
}

/** @returns which of the shipped files there are none of */
function writeResources(): string[] {
  cpSync('desktop/build-resources', folders.resources, { recursive: true })
  shipKeyboardHookSource(folders.resources)
  cpSync('desktop/splash.html', join(folders.resources, 'splash.html'))
  writeFileSync(join(folders.resources, 'desktop.env'), environmentFile(release, process.env))
  return shippedFiles(release).filter((name) => !existsSync(join(folders.resources, name)))
}
