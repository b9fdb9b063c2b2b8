import { act, renderHook } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { sampleMessage } from '#chat/history/sampleMessage.ts';
import { messageExtrasService } from '#chat/messages/messageExtrasService.ts';
import { failure } from '#core/values/serviceResult.ts';
import { usePolls } from './usePolls.ts';

test('a poll beside a meeting appears also where it can’t be read at first', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const said = [sampleMessage(1)];
  const poll = { question: 'Which cake?' } as never;
  vi.spyOn(messageExtrasService, 'list')
    .mockResolvedValueOnce(failure('MESSAGE_EXTRAS_FAILED'))
    .mockResolvedValue({ ok: true, data: new Map([[said[0]!.id, { poll }]]) });
  const { result } = renderHook(() => usePolls(said));
  await act(() => vi.advanceTimersByTimeAsync(5000));
  expect(result.current).toMatchObject([{ poll }]);
});

test('a poll beside a meeting appears also while many go on writing', async () => {
  const said = [sampleMessage(1), sampleMessage(2)];
  const poll = { question: 'Which cake?' } as never;
  const { promise, resolve } = Promise.withResolvers<Awaited<ReturnType<typeof messageExtrasService.list>>>();
  vi.spyOn(messageExtrasService, 'list')
    .mockReturnValueOnce(promise)
    .mockReturnValue(new Promise(() => {}));
  const { result, rerender } = renderHook(usePolls, { initialProps: said.slice(0, 1) });
  rerender(said);
  await act(async () => resolve({ ok: true, data: new Map([[said[0]!.id, { poll }]]) }));
  expect(result.current[0]).toMatchObject({ poll });
});
