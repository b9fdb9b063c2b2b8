import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ActiveDays } from './ActiveDays.tsx';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test('in America, too, a day is called by its own name', () => {
  vi.stubEnv('TZ', 'America/Sao_Paulo');
  vi.useFakeTimers({ now: new Date('2025-06-14T15:00:00Z'), toFake: ['Date'] });
  renderInShell(<ActiveDays days={[{ date: '2025-06-14', posts: 3 }]} access />);
  expect(document.querySelector('[data-tooltip]')!.getAttribute('data-tooltip')).toBe('Saturday, Jun 14 · 3');
});
