import { afterEach, expect, test, vi } from 'vitest';
import { clipboardService } from './clipboardService.ts';
import { desktopRuntimeInfo } from './desktopRuntimeInfo.ts';
import { platform } from './platform.ts';

const openInHost = (zuvanDesktop: object) => vi.stubGlobal('window', { zuvanDesktop });

afterEach(() => vi.unstubAllGlobals());

test('copies through the host where there is one, else through the browser', async () => {
  const write = vi.fn<(by: string, text: string) => void>();
  vi.stubGlobal('navigator', { clipboard: { writeText: async (text: string) => write('browser', text) } });
  expect(await clipboardService.copyText('a')).toMatchObject({ ok: true });
  openInHost({
    clipboard: {
      async writeText(text: string) {
        write('host', text);
        return { ok: true };
      },
    },
  });
  expect(await clipboardService.copyText('b')).toMatchObject({ ok: true });
  expect(write.mock.calls).toEqual([
    ['browser', 'a'],
    ['host', 'b'],
  ]);
});

test.each([
  ['the host refuses', async () => ({ ok: false })],
  ['the host fails', () => Promise.reject(new Error('gone'))],
])('tells people when %s', async (_, writeText) => {
  openInHost({ clipboard: { writeText } });
  expect(await clipboardService.copyText('a')).toMatchObject({ error: { code: 'COPY_FAILED' } });
});

test('says what it runs in', () => {
  expect(desktopRuntimeInfo.getInfo()).toMatchObject({ runtime: 'browser', platform: 'unknown', versions: {} });
  openInHost({ getRuntimeInfo: () => ({ runtime: 'desktop', platform: 'darwin', versions: { shell: '1' } }) });
  expect(desktopRuntimeInfo.getInfo()).toMatchObject({ runtime: 'desktop', platform: 'macos', rawPlatform: 'darwin' });
  expect([desktopRuntimeInfo.isDesktopRuntime(), platform.kind]).toEqual([true, 'desktop']);
});
