/** Counts characters as people do. To a field of the page, many of them are two. */
export const isTooLong = (text: string, limit: number): boolean =>
  text.length > limit && Array.from(text).length > limit;
