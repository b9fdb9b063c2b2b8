import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { useChannelMessagePin } from './useChannelMessagePin.ts';

const world = openSmallWorld({ signedIn: 'ada' });

test('a pinned message stands above its channel, and stays there while nobody can be asked', async () => {
  const target = { target_community_id: small.community, target_channel_id: small.general };
  const sent = await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: 'Welcome' });
  const [{ id }] = sent as [{ id: string }];
  const { result } = renderHook(() => useChannelMessagePin(small.general));
  const change = (pinned: boolean) => act(() => result.current.setPin(id, pinned));
  expect(await change(true)).toMatchObject({ ok: true });
  expect(result.current.pinnedMessage).toEqual({ id, excerpt: 'Welcome' });

  const mend = world.trouble.refuse('channel_message_pin', 400);
  expect(await change(false)).toMatchObject({ ok: false });
  expect(result.current.pinnedMessage).toEqual({ id, excerpt: 'Welcome' });
  mend();

  await call(world.ada, 'set_channel_message_pin_v1', {
    target_channel_id: small.general,
    target_message_id: id,
    pinned: false,
  });
  window.dispatchEvent(new Event('focus'));
  await waitFor(() => expect(result.current.pinnedMessage).toBeNull());
});

test.each([
  ['in another spelling', { messageId: 'm' }, { id: 'm' }, true],
  ['not at all', {}, null, false],
])('a backend that tells of the pinned message %s', async (_, reply, shown, isDone) => {
  const rpc = vi.spyOn(world.ada, 'rpc').mockImplementation((name: string) => {
    return Promise.resolve({ data: name.startsWith('read') ? reply : true, error: null }) as never;
  });
  const { result } = renderHook(() => useChannelMessagePin(small.general));
  const answer = await act(() => result.current.setPin('m', true));
  expect([answer.ok, result.current.pinnedMessage]).toEqual([isDone, shown]);
  rpc.mockRestore();
});
