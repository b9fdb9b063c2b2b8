import { expect, test } from 'vitest';
import { cropRect, wholePicture } from './crop.ts';

const wide = { width: 400, height: 200 };
const square = { width: 100, height: 100 };

test.each([
  ['the middle', {}, [100, 0, 200, 200]],
  ['half of it, twice as large', { zoom: 2 }, [150, 50, 100, 100]],
  ['its left edge, moved to the right', { offsetX: 100 }, [0, 0, 200, 200]],
  ['its lower right corner', { zoom: 2, offsetX: -100, offsetY: -100 }, [300, 100, 100, 100]],
  ['the middle of the turned picture', { rotation: 90 }, [0, 100, 200, 200]],
])('a square frame shows %s', (_, crop, [x, y, width, height]) => {
  expect(cropRect(wide, square, { ...wholePicture, ...crop })).toEqual({ x, y, width, height });
});
