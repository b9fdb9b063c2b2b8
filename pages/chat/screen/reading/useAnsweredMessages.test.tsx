import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { answeredChannelMessages } from '../../history/answeredChannelMessages.ts';
import { emptyHistory } from '../../history/channelHistory.ts';
import { sampleMessage } from '../../history/sampleMessage.ts';
import { useAnsweredMessages } from './useAnsweredMessages.ts';

test('what was said long ago is looked for once somebody answers it', () => {
  const known = createStore<ReadonlyMap<string, ReturnType<typeof sampleMessage>>>(new Map());
  const look = vi.fn(async () => {});
  const features = [{ name: 'answers', provides: [standIn(answeredChannelMessages, { ...known, look })] }];
  const shell = createShell({ userId: 'linus', features, report: vi.fn() });
  const answers = ['m1', 'm8'].map((replyToMessageId, at) => sampleMessage(8 + at, { replyToMessageId }));
  const history = createStore({ ...emptyHistory, messages: answers });
  const wrapper = ({ children }: { children: ReactNode }) => <ShellProvider shell={shell}>{children}</ShellProvider>;
  const { result } = renderHook(() => useAnsweredMessages(history), { wrapper });
  expect(new Set(look.mock.calls.flat())).toEqual(new Set(['m1']));
  expect(result.current).toEqual([]);
  const old = sampleMessage(1);
  act(() => known.set(new Map([['m1', old]])));
  expect(result.current).toEqual([old]);
});
