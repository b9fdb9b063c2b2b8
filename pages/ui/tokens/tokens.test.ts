import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

// #000 and #0000 only give a mask its shape.
test('no style sheet has colours of its own', () => {
  const sheets = globSync('pages/**/*.css', { exclude: ['pages/ui/tokens/**'] });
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
