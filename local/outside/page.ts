/*
 * Wraps a title and some content in one complete HTML document with its styles inline, and returns
 * it as a `Response` that a route can hand back as it is. The title serves both the browser's tab
 * and the heading. A list of pieces is joined in its order, with nothing between them.
 */
import { html } from 'hono/html'

/**
 * What `html` gives back is a string marked as escaped or a promise of one. A plain string has no
 * such mark, so `a < b` passed as content shows as typed and not as markup.
 */
type Content = ReturnType<typeof html> | string

/** A small page of the services. Values put into `html` are escaped. */
export async function page(title: string, content: Content | Content[], status = 200): Promise<Response> {
  // The empty `data:,` icon keeps browsers from asking the server for a favicon with each page.
  const document = html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <link rel="icon" href="data:," />
        <style>
          body {
            font:
              16px/1.5 system-ui,
              sans-serif;
            max-width: 46rem;
            margin: 2.5rem auto;
            padding: 0 1rem;
            color: #1d2433;
          }
          h1 {
            font-size: 1.5rem;
          }
          h2 {
            font-size: 1.1rem;
            margin-top: 2rem;
          }
          button,
          .button {
            font: inherit;
            padding: 0.4rem 0.9rem;
            border: 1px solid #8b93a7;
            border-radius: 0.5rem;
            background: #f5f6fa;
            color: inherit;
            cursor: pointer;
            text-decoration: none;
            display: inline-block;
            margin: 0.15rem 0;
          }
          button.main {
            background: #2b4acb;
            border-color: #2b4acb;
            color: white;
          }
          label {
            display: block;
            margin: 0.3rem 0;
          }
          table {
            border-collapse: collapse;
            width: 100%;
          }
          td,
          th {
            text-align: left;
            padding: 0.35rem 0.6rem 0.35rem 0;
            border-bottom: 1px solid #e3e6ee;
            vertical-align: top;
          }
          pre {
            white-space: pre-wrap;
            font: inherit;
            margin: 0;
          }
          form {
            margin: 0;
          }
          small {
            color: #5b6478;
          }
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`
  // A promise anywhere in the content makes the whole document a promise. Without the `await` the
  // body would then read `[object Promise]`.
  return new Response(await document, { status, headers: { 'Content-Type': 'text/html; charset=utf-8' } })
}
