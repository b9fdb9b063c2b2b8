import { expect, test, vi } from 'vitest';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { externalLinkService } from './externalLinkService.ts';
import { openOutside } from './openOutside.ts';

test.each([
  ['a browser that opens', { ok: true }, 0],
  ['one that does not', { ok: false, reason: 'EXTERNAL_URL_OPEN_FAILED' }, 1],
  ['their own no', { ok: false, reason: 'EXTERNAL_URL_CANCELLED' }, 0],
] as const)('after %s people are told only what they do not know', async (_, answer, told) => {
  vi.spyOn(externalLinkService, 'openExternalUrl').mockResolvedValue(answer);
  const tell = vi.spyOn(toasts, 'pushToast').mockClear().mockReturnValue();
  expect(await openOutside('https://example.org/')).toBe(answer.ok);
  expect(tell).toHaveBeenCalledTimes(told);
});
