/** `npm run endure` goes whole the ways of which `npm test` goes a small part. */
export const isFullLength = process.env.JOURNEYS === 'full';
