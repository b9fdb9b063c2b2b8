/*
 * Checks the store of 500 log entries and its redacted export. Each test creates its own service,
 * so the counts start from empty.
 */
import { expect, test, vi } from 'vitest';
import { createLoggingService } from './loggingService.ts';

test('keeps the latest entries, oldest first', () => {
  const log = createLoggingService();
  const listener = vi.fn();
  log.onLog(listener);
  const first = log.logWarn('first');
  expect(first).not.toHaveProperty('metadata');
  expect(first).not.toHaveProperty('source');
  expect(listener).toHaveBeenCalledWith(first);
  // With "first" already stored, these make 501 entries, so exactly one is shifted out and "later
  // 0" becomes the oldest.
  for (let index = 0; index < 500; index += 1) log.logInfo(`later ${index}`);
  expect(log.getLogs()).toHaveLength(500);
  expect(log.getLogs()).not.toContain(first);
  expect(log.getRecentLogs(2).map(entry => entry.message)).toEqual(['later 498', 'later 499']);
  expect(new Set(log.getLogs().map(entry => entry.id)).size).toBe(500);
});

test('exports redacted entries', () => {
  const log = createLoggingService();
  log.logError('Request failed', { error: new Error('token=abc'), status: 500 }, 'feed');
  // A limit of 0 needs its own branch in the service, because `slice(-0)` would return the whole
  // list.
  expect(log.exportLogs('text', 0)).toBe('');
  expect(log.exportLogs('text', 5)).toMatch(/^\S+ error \[feed] Request failed .*token=\[redacted].*"status":500}$/);
  const { entries } = JSON.parse(log.exportLogs());
  expect(entries[0].metadata).toMatchObject({ status: 500, error: { name: 'Error', message: 'token=[redacted]' } });
  log.clearLogs();
  expect(log.exportLogs('text', 5)).toBe('');
});
