import { expect, test, vi } from 'vitest';
import { createShell } from './createShell.ts';

test('starts each feature once and ends them backwards, also when one of them fails', async () => {
  const events: string[] = [];
  const report = vi.fn();
  const fault = new Error('broken');
  const feature = (name: string) => ({
    name,
    start() {
      events.push(`${name} starts`);
      return () => void events.push(`${name} ends`);
    },
  });
  const broken = {
    name: 'broken',
    start() {
      throw fault;
    },
  };
  const shell = createShell({ userId: 'ada', features: [feature('one'), broken, feature('two')], report });
  shell.start();
  shell.start();
  await shell.stop();
  await shell.stop();
  expect(events).toEqual(['one starts', 'two starts', 'two ends', 'one ends']);
  expect(report.mock.calls).toEqual([[fault, 'broken']]);
});

test('waits for a feature that has to finish, but not for ever', async () => {
  vi.useFakeTimers();
  try {
    const shell = createShell({
      userId: 'ada',
      features: [{ name: 'endless', start: () => () => new Promise<void>(() => {}) }],
      report: vi.fn(),
    });
    shell.start();
    const stopped = vi.fn();
    void shell.stop().then(stopped);
    await vi.advanceTimersByTimeAsync(999);
    expect(stopped).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(stopped).toHaveBeenCalled();
  } finally {
    vi.useRealTimers();
  }
});
