/** Whatever is copied goes through here. Not every program strikes out `del`: a stopped dose would arrive as a valid one. */
export const htmlForOthers = (html: string) => html.replaceAll(/<(\/?)del(?=[\s>])/g, '<$1s')
