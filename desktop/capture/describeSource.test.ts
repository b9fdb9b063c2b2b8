import type { Display } from 'electron';
import { expect, test } from 'vitest';
import { getScreenCaptureSourceDimensions, labelScreenCaptureSource } from './describeSource.ts';

const display = (id: number, x: number, scaleFactor = 1, width = 1920) =>
  ({ id, bounds: { x, y: 0 }, size: { width, height: 1080 }, scaleFactor }) as Display;
const three = [display(5, 1920), display(6, 0), display(7, -1280)];

test.each([
  ['screen:0:0', 'Entire Screen', '5', [display(5, 0)], 'Display 1 (1920×1080) · Primary'],
  ['screen:0:0', 'Tüm ekran', '', three, 'All displays (3)'],
  ['screen:0:0', 'Screen', '', [display(5, 0)], 'Screen'],
  ['screen:0:0', 'Screen 1', '6', three, 'Display 2 (1920×1080)'],
  ['screen:0:0', 'Screen 2', ' 7 ', three, 'Display 1 (1920×1080)'],
  ['window:1:0', 'Screen', '', three, 'Screen'],
  ['window:1:0', ` a\t${'b'.repeat(200)}`, '', three, `a ${'b'.repeat(158)}`],
  ['window:1:0', '\0\x1f', '', three, 'Untitled source'],
])('%s named %j on display "%s" of %j is "%s"', (id, name, display_id, displays, label) => {
  expect(labelScreenCaptureSource({ id, name, display_id }, displays, 5)).toBe(label);
});

test.each([
  ['screen:0:0', display(5, 0, 1.25), { width: 2400, height: 1350 }],
  ['screen:0:0', display(5, 0, 8, 4096), { width: 32_768, height: 8640 }],
  ['screen:0:0', display(5, 0, 8, 4097), undefined],
  ['screen:0:0', display(5, 0, 8.01), undefined],
  ['screen:0:0', display(5, 0, 0), undefined],
  ['screen:0:0', display(6, 0), undefined],
  ['window:0:0', display(5, 0), undefined],
])('%s on %j has %j pixels', (id, shown, dimensions) => {
  expect(getScreenCaptureSourceDimensions({ id, name: '', display_id: '5' }, [shown])).toEqual(dimensions);
});
