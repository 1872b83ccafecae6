/*
 * Serves simple pages under `/site/`, from a table of titles and from the library's articles,
 * besides the latest news as JSON and a download. Unknown articles and pages get a 404 page.
 */
import { html } from 'hono/html'
import { makePdf } from '../core/practice/pdf.ts'
import type { Module } from '../core/server/module.ts'
import { LIBRARY } from '../scripts/library.ts'
import { page } from './page.ts'

const PAGES: Record<string, string> = {
  terms: 'Terms of Service',
  'privacy-policy': 'Privacy Policy',
  'whats-new': "What's new",
  support: 'Support',
  extension: 'Add Halvend to Chrome',
}

/** The product's public site. */
export const site: Module = ({ app, world }) => {
  // Stands before `/site/:page`, which would otherwise take `whats-new.json` for the name of a
  // page.
  app.get('/site/whats-new.json', (context) => context.json({ latest: world.settings.latest_news }))

  app.get('/site/downloads/:file', (context) => {
    const file = context.req.param('file')
    // The content is a PDF, but these headers make browsers save it under the name that was asked
    // for. Encoding keeps quotes in that name from ending the header's value early.
    return new Response(makePdf([['This stands for an installer', file]]), {
      headers: {
        'Content-Type': 'application/octet-stream',
        'Content-Disposition': `attachment; filename="${encodeURIComponent(file)}"`,
      },
    })
  })

  app.get('/site/library/:slug', (context) => {
    const article = LIBRARY.find(({ slug }) => slug === context.req.param('slug'))
    if (!article) return page('Nothing here', '', 404)
    return page(article.title, html`${article.statements.map((statement) => html`<p>${statement}</p>`)}`)
  })

  app.get('/site/:page', (context) => {
    const title = PAGES[context.req.param('page')]
    if (!title) return page('Nothing here', '', 404)
    return page(title, html`<p>The local stand-in of a page on the product's site.</p>`)
  })
}
