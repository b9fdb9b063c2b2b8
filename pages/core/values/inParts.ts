/** Divides a list into parts of `most` members, as requests don't take any number. The last may have fewer. */
export const inParts = <Member>(all: readonly Member[], most: number): Member[][] =>
  Array.from({ length: Math.ceil(all.length / most) }, (_, part) => all.slice(part * most, (part + 1) * most));
