import { expect, test } from 'vitest';
import { measureWave } from './readWave.ts';

test.each([
  ['a word between two pauses', [0, 0, 0.5, -0.5, 0, 0], [0, 1, 0]],
  ['silence', [0, 0, 0, 0, 0, 0], [0, 0, 0]],
  ['less than there are parts', [0.2], [1, 0, 0]],
])('%s', (_, samples, wave) => expect(measureWave(Float32Array.from(samples), 3)).toEqual(wave));
