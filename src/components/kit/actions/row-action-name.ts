/** For a button that every row of a list has: heard without its row, it says which one it acts on. */
export const rowActionName = (action: string, row: string) => `${action}: ${row}`
