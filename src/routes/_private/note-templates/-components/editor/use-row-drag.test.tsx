import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { useRowDrag } from './use-row-drag'

const moves: number[][] = []

function Rows() {
  const { dragEvents } = useRowDrag((from, to) => moves.push([from, to]))
  return ['First', 'Second', 'Third'].map((name, index) => (
    <div key={name} draggable {...dragEvents(index)}>
      <span>{name}</span>
    </div>
  ))
}

test('a row may be dropped where the mouse has just come upon the text of another', async () => {
  await render(<Rows />)
  const dataTransfer = new DataTransfer()
  const drag = (type: string, row: string) =>
    page
      .getByText(row)
      .element()
      .dispatchEvent(new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer }))
  drag('dragstart', 'First')
  await expect.poll(() => drag('dragenter', 'Third')).toBe(false)
  drag('drop', 'Third')
  expect(moves).toEqual([[0, 2]])
})
