import { createHash } from 'node:crypto'
import type { Module } from '../core/server/module.ts'
import { makePdf } from '../core/practice/pdf.ts'

/** The update site of the desktop application; `latest_version` of the settings is what it offers. */
export const updates: Module = ({ app, world }) => {
  const installer = () => Buffer.from(makePdf([['Halvend', world.settings.latest_version]]))

  app.get('/updates/:platform/:arch/RELEASES.json', (context) => {
    const { latest_version: version } = world.settings
    const folder = context.req.url.replace(/RELEASES\.json.*/, '')
    const updateTo = {
      version,
      name: `Halvend ${version}`,
      url: `${folder}Halvend-${version}.zip`,
      notes: '',
      pub_date: world.clock.time(),
    }
    return context.json({ currentRelease: version, releases: [{ version, updateTo }] })
  })

  // Windows reads one line a package: its SHA-1, name and size.
  app.get('/updates/:platform/:arch/RELEASES', (context) => {
    const bytes = installer()
    const sha1 = createHash('sha1').update(bytes).digest('hex').toUpperCase()
    return context.text(`${sha1} Halvend-${world.settings.latest_version}-full.nupkg ${bytes.length}`)
  })

  app.get('/updates/:platform/:arch/:package{Halvend-.+}', () => new Response(installer()))
}
