import { afterEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '#contract/bridge.ts';
import type { DownloadEnd } from '#contract/exchanges/hostPushes.ts';
import { offerDownload, untilDownloaded } from './offerDownload.ts';

afterEach(() => {
  delete window.zuvanDesktop;
});

test('a file isn’t saved yet when another one is, which was on its way before', async () => {
  let tell: (end: DownloadEnd) => void = () => {};
  const onEnded: DesktopBridge['downloads']['onEnded'] = listener => {
    tell = listener;
    return () => {};
  };
  window.zuvanDesktop = { downloads: { onEnded } };
  vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:null/mine');
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  offerDownload('mine.json', '{}');
  const end = untilDownloaded();
  tell({ address: 'https://files.example/film.mp4', end: 'completed' });
  tell({ address: 'blob:null/mine', end: 'cancelled' });
  expect(await end).toBe('cancelled');
});
