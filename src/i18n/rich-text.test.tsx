import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { RichText } from './index'

test('tagged runs become the given elements, and a value is never read as markup', async () => {
  const { container } = await render(
    <RichText
      textKey="teams.ready.invitations.row"
      values={{ count: 2 }}
      tags={{ b: (run) => <strong>{run}</strong>, link: (run) => <a href="/settings/teams">{run}</a> }}
    />,
  )
  expect(container.innerHTML).toBe(
    '<strong>2 invitations sent.</strong> You\'ll get an email as each person joins. Manage them in <a href="/settings/teams">Settings › Team</a>.',
  )

  const { container: named } = await render(
    <RichText
      textKey="teams.ready.baa.row"
      values={{ team: '<b>{team}</b> & Co' }}
      tags={{ b: (run) => <em>{run}</em> }}
    />,
  )
  expect(named.textContent).toContain('BAA signed for <b>{team}</b> & Co.')
})
