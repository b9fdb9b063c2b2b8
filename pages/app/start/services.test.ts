import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { features } from './features.ts';

/** By the feature that will provide them. Until then each of these services answers for its absence. */
const awaited = {
  clips: ['clipsAvailable'],
};

test('every service is provided, except those of features to come', () => {
  const declared = globSync('pages/**/*.{ts,tsx}', { exclude: ['**/*.test.*'] }).flatMap(file =>
    [...readFileSync(file, 'utf8').matchAll(/= service(?:<.*?>)?\(\s*'(\w+)'/gs)].map(([, name]) => name),
  );
  const provided = new Set(features.flatMap(feature => feature.provides ?? []).map(({ service }) => service.name));
  expect(declared.filter(name => !provided.has(name!)).sort()).toEqual(Object.values(awaited).flat().sort());
});
