/** What a test needs of a browser object that Node does not have. */
export const standIn = <Whole>(part: { [Key in keyof Whole]?: unknown }): Whole =>
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the code under test touches nothing else of it
  part as Whole
