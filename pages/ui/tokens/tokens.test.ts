import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const sheets = globSync('{pages,ops-center}/**/*.css', { exclude: ['pages/ui/tokens/**'] });

// #000 and #0000 only give a mask its shape.
test('no style sheet has colours of its own', () => {
  const colours = sheets.flatMap(sheet =>
    Array.from(
      readFileSync(sheet, 'utf8').matchAll(
        /#(?!0{3,4}\b)[0-9a-f]{3,8}\b(?=[^{}]*;)|\b(?:rgb|hsl|oklch|oklab|lab|lch)a?\(/gi,
      ),
      ([colour]) => `${sheet}: ${colour}`,
    ),
  );
  expect(sheets.length).toBeGreaterThan(3);
  expect(colours).toEqual([]);
});

const distance = /^\s*(?:scroll-)?(?:margin|padding|(?:row-|column-)?gap|inset|top|right|bottom|left)[a-z-]*:/;

test('distances are steps of the scale, unless a comment beside one says why it is none', () => {
  const ownDistances = sheets.flatMap(sheet =>
    readFileSync(sheet, 'utf8')
      .split('\n')
      .filter(line => distance.test(line) && !line.includes('/*'))
      .filter(line => Array.from(line.matchAll(/([\d.]+)px/g)).some(([, size]) => Number(size) > 2))
      .map(line => `${sheet}: ${line.trim()}`),
  );
  expect(ownDistances).toEqual([]);
});

/** Such as "* + *", "p + :not(p)" and "b + span": little in them tells the engine what it can leave alone. */
const anythingAfterAnything = /(?:^|[\s>+~])(?![^\s>+~]*[.#[])[^\s>+~]+ [+~] (?:\*|span\b|:(?!is\b)[a-z])/;

test('no rule has a whole list styled anew whenever one of its rows comes or goes', () => {
  const costly = sheets.flatMap(sheet =>
    readFileSync(sheet, 'utf8')
      .split('\n')
      .filter(line => anythingAfterAnything.test(line))
      .map(line => `${sheet}: ${line.trim()}`),
  );
  expect(costly).toEqual([]);
});
