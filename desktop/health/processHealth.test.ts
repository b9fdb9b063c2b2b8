import { expect, test } from 'vitest';
import { getMainProcessEvents, noteMainProcessEvent, noteProcessGone, timeIpc } from './processHealth.ts';

test('tells of processes that ended', () => {
  noteProcessGone('GPU', { reason: 'oom', exitCode: 1 });
  noteProcessGone('Sandbox helper', { reason: 'the page of Ada', exitCode: 139 });
  expect(getMainProcessEvents().slice(-2)).toEqual([
    { atMs: expect.any(Number), kind: 'gpu_process_crash', processType: 'GPU', reason: 'oom', exitCode: 1 },
    { atMs: expect.any(Number), kind: 'renderer_crash', processType: 'unknown', exitCode: 139 },
  ]);
});

test('times what the platform does, and hands its answer or its failure on', async () => {
  expect(await timeIpc('external_link', () => 'opened')).toBe('opened');
  await expect(timeIpc('notification_show', () => Promise.reject(new Error('no')))).rejects.toThrow('no');
  expect(getMainProcessEvents().slice(-2)).toMatchObject([
    { kind: 'ipc', operation: 'external_link', result: 'success', durationMs: expect.any(Number) },
    { kind: 'ipc_failure', operation: 'notification_show', result: 'error' },
  ]);
});

test('keeps the newest events', () => {
  for (let count = 0; count < 64; count++) noteMainProcessEvent('window_created');
  noteMainProcessEvent('main_process_started');
  const kinds = getMainProcessEvents().map(({ kind }) => kind);
  expect(kinds).toEqual([...Array(63).fill('window_created'), 'main_process_started']);
});
