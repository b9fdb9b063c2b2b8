import { expect, test, vi } from 'vitest';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { createShell } from '#shell/start/createShell.ts';
import { accountDeletionService } from './accountDeletionService.ts';

test('an account that somebody keeps isn’t shown as leaving by an answer from before', async () => {
  const status = Promise.withResolvers<unknown>();
  const invoke = vi.fn((_: string, { body }: { body: { action: string } }) =>
    body.action === 'status' ? status.promise : Promise.resolve({ data: { status: 'canceled' }, error: null }),
  );
  vi.spyOn(getSupabaseClient()!, 'functions', 'get').mockReturnValue({ invoke } as never);
  const deletion = createShell({ userId: 'ada', report: vi.fn(), features: [] }).use(accountDeletionService);
  const reading = deletion.read();
  await deletion.cancel();
  status.resolve({ data: { mode: 'email', status: { status: 'email_pending' } }, error: null });
  await reading;
  expect(deletion.getSnapshot()?.status).toBe('canceled');
});
