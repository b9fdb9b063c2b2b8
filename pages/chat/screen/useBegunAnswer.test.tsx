import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { sampleMessage } from '../history/sampleMessage.ts';
import { useBegunAnswer } from './useBegunAnswer.ts';

test('whoever comes back to a channel still answers the message that they had chosen, until they have', () => {
  const shell = createShell({ userId: 'linus', features: [], report: vi.fn() });
  const wrapper = ({ children }: { children: ReactNode }) => <ShellProvider shell={shell}>{children}</ShellProvider>;
  const open = (channelId: string) => renderHook(() => useBegunAnswer(channelId), { wrapper });
  const question = sampleMessage(1);
  const first = open('stars');
  act(() => first.result.current[1](question));
  first.unmount();
  expect(open('planets').result.current[0]).toBeUndefined();
  const second = open('stars');
  expect(second.result.current[0]).toBe(question);
  act(() => second.result.current[1](undefined));
  second.unmount();
  expect(open('stars').result.current[0]).toBeUndefined();
});
