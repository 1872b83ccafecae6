/**
 * Whatever is copied goes through here. Not every program strikes out `del`: a stopped dose would arrive as a valid one.
 * And LibreOffice leaves out the words of `mark`, unless they stand in an element that it knows.
 */
export const htmlForOthers = (html: string) =>
  html
    .replaceAll(/<(\/?)del(?=[\s>])/g, '<$1s')
    .replaceAll(/<mark(?=[\s>])([^>]*)>/g, '$&<span$1>')
    .replaceAll('</mark>', '</span></mark>')
