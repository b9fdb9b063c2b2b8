/** The name of an emoji or a sticker as it is stored: "Party  Parrot!!" becomes "party_parrot". */
export const normalizeExpressionName = (name: string): string =>
  name
    .trim()
    .toLowerCase()
    .replace(/\s+/g, '_')
    .replace(/[^a-z\d_]/g, '')
    .replace(/_+/g, '_')
    .replace(/^_|_$/g, '')
    .slice(0, 32);

export const shortestExpressionName = 2;
