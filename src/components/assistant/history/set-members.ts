/** The same set when it holds the item already, so that nothing is drawn again. */
export const withSetMember = <Item>(set: ReadonlySet<Item>, item: Item): ReadonlySet<Item> =>
  set.has(item) ? set : new Set(set).add(item)

export function toggleSetMember<Item>(set: ReadonlySet<Item>, item: Item): ReadonlySet<Item> {
  const toggled = new Set(set)
  if (!toggled.delete(item)) toggled.add(item)
  return toggled
}
