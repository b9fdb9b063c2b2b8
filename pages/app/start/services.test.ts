import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { features } from './features.ts';

test('every service is provided', () => {
  const declared = globSync('pages/**/*.{ts,tsx}', { exclude: ['**/*.test.*'] }).flatMap(file =>
    [...readFileSync(file, 'utf8').matchAll(/= service(?:<.*?>)?\(\s*'(\w+)'/gs)].map(([, name]) => name),
  );
  const provided = new Set(features.flatMap(feature => feature.provides ?? []).map(({ service }) => service.name));
  expect(declared).toContain('clipsAvailable');
  expect(declared.filter(name => !provided.has(name!))).toEqual([]);
});
