import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { begunEdits } from '../../list/begunEdits.ts';
import { useReturnedEdits } from './useReturnedEdits.ts';

test('whoever corrects a reply that is deleted meanwhile gets the correction back, and none that is stored', () => {
  const pushToast = vi.spyOn(toasts, 'pushToast');
  const shell = createShell({ userId: 'ada', features: [], report: vi.fn() });
  const begun = shell.use(begunEdits);
  begun.set('r1', { before: 'At nien', text: 'At nine', channelId: 'stars' });
  begun.set('r2', { before: 'Brnig cake', text: 'Bring cake', channelId: 'stars' });
  const said = [
    { id: 'r1', body: 'At nien' },
    { id: 'r2', body: 'Bring cake' },
  ];
  const { rerender } = renderHook(useReturnedEdits, {
    initialProps: said,
    wrapper: ({ children }) => <ShellProvider shell={shell}>{children}</ShellProvider>,
  });
  rerender([]);
  expect(pushToast.mock.calls.map(([, , detail]) => detail)).toEqual(['At nine']);
});
