import { afterAll, expect, test, vi } from 'vitest';
import type { Closing, ClosingWish } from '#contract/exchanges/windowExchanges.ts';
import { askBeforeClosing } from './askBeforeClosing.ts';

afterAll(() => vi.unstubAllGlobals());

test('whoever has closed the window to the tray is still asked before the application ends', async () => {
  let close = async (_: Closing) => {};
  const wish = vi.fn(async (_: ClosingWish) => {});
  const onAsked = (listener: typeof close) => {
    close = listener;
    return () => {};
  };
  vi.stubGlobal('window', { zuvanDesktop: { closing: { wish, onAsked } } });
  const forget = askBeforeClosing(async closing => closing === 'hide');
  await close('hide');
  expect(wish).toHaveBeenCalledWith('close');
  expect(wish).toHaveBeenLastCalledWith('ask');
  forget();
  expect(wish).toHaveBeenLastCalledWith('free');
});
