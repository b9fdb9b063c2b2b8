import { FunctionsFetchError, FunctionsHttpError } from '@supabase/supabase-js';
import { act, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { createShell } from '#shell/start/createShell.ts';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { accountActivityService } from '../activity/accountActivityService.ts';
import { feature } from '../ownData.feature.ts';
import { accountDeletionService } from './accountDeletionService.ts';
import { tellOfDeletion } from './tellOfDeletion.ts';

test('an account that somebody keeps isn’t shown as leaving by an answer from before', async () => {
  const status = Promise.withResolvers<unknown>();
  const invoke = vi.fn((_: string, { body }: { body: { action: string } }) =>
    body.action === 'status' ? status.promise : Promise.resolve({ data: { status: 'canceled' }, error: null }),
  );
  vi.spyOn(getSupabaseClient()!, 'functions', 'get').mockReturnValue({ invoke } as never);
  const deletion = createShell({ userId: 'ada', report: vi.fn(), features: [] }).use(accountDeletionService);
  const reading = deletion.readAccountCenter();
  await deletion.cancelDeletion();
  status.resolve({ data: { mode: 'email', status: { status: 'email_pending' } }, error: null });
  await reading;
  expect(deletion.getSnapshot()?.status).toBe('canceled');
});

test.each([
  ['confirmWithRecentAuth', 'pending_deletion', true, new FunctionsFetchError('')],
  // The second press, after the first one's answer got lost.
  ['cancelDeletion', 'canceled', true, new FunctionsHttpError(Response.json({}, { status: 400 }))],
  ['requestDeletion', 'email_pending', true, new FunctionsFetchError('')],
  // No mail was sent: the wish is an older one.
  ['requestDeletion', 'email_pending', false, new FunctionsHttpError(Response.json({}, { status: 400 }))],
] as const)('after %s without its answer the account is %s: done is %s', async (change, status, isDone, error) => {
  const invoke = async (_: string, { body }: { body: { action: string } }) =>
    body.action === 'status' ? { data: { mode: 'reauth', status: { status } }, error: null } : { data: null, error };
  vi.spyOn(getSupabaseClient()!, 'functions', 'get').mockReturnValue({ invoke } as never);
  const deletion = createShell({ userId: 'ada', report: vi.fn(), features: [] }).use(accountDeletionService);
  expect((await deletion[change]()).ok).toBe(isDone);
  if (isDone) expect(deletion.getSnapshot()?.status).toBe(status);
});

test('people learn on each computer, and whenever they sign in, that their account is going to be deleted', async () => {
  localStorage.clear();
  const status = { status: 'pending_deletion', scheduled_deletion_at: '2030-05-01T12:00:00Z' };
  const rpc = vi.spyOn(getSupabaseClient()!, 'rpc').mockResolvedValue({ data: [status], error: null } as never);
  render(<ToastRegion />);
  const news = 'Your account is going to be deleted';
  async function start(isTold: boolean) {
    rpc.mockClear();
    const shell = createShell({ userId: 'ada', report: vi.fn(), features: [feature] });
    shell.start();
    await vi.waitFor(() => expect(rpc.mock.calls).toEqual([['get_current_user_account_deletion_status']]));
    if (isTold) {
      await screen.findByText(news);
      screen.getByRole('button', { name: 'Account' }).click();
      expect(shell.overlays.getSnapshot()).toMatchObject({ settings: 'Account' });
    } else {
      await act(() => tellOfDeletion(shell, false));
      expect(screen.queryByText(news)).toBeNull();
    }
    await shell.stop();
    await vi.waitFor(() => expect(screen.queryByText(news)).toBeNull());
  }
  await start(true);
  await start(false);
  accountActivityService.recordActivity({ type: 'login_success', userId: 'ada' });
  await start(true);
  accountActivityService.clearLocalActivity();
});

test('whoever never ends the application learns within a day that their account is going to be deleted', async () => {
  localStorage.clear();
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  const rpc = vi.spyOn(getSupabaseClient()!, 'rpc').mockResolvedValue({ data: [], error: null } as never);
  render(<ToastRegion />);
  const shell = createShell({ userId: 'ada', report: vi.fn(), features: [feature] });
  shell.start();
  await vi.waitFor(() => expect(shell.use(accountDeletionService).getSnapshot()?.status).toBe('none'));
  const status = { status: 'pending_deletion', scheduled_deletion_at: '2030-05-01T12:00:00Z' };
  rpc.mockResolvedValue({ data: [status], error: null } as never);
  vi.advanceTimersByTime(86_400_000);
  await vi.waitFor(() => screen.getByText('Your account is going to be deleted'));
  await shell.stop();
});
