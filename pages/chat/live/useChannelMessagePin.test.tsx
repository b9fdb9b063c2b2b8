import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small } from '../../../local/backend/world/smallWorld.ts';
import { call } from '../../../local/backend/world/startSmallWorld.ts';
import { useChannelMessagePin } from './useChannelMessagePin.ts';

const world = openSmallWorld({ signedIn: 'ada' });

test('a pinned message stands above its channel, and stays there while nobody can be asked', async () => {
  const target = { target_community_id: small.community, target_channel_id: small.general };
  const sent = await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: 'Welcome' });
  const [{ id }] = sent as [{ id: string }];
  const { result } = renderHook(() => useChannelMessagePin(small.general));
  const change = (pinned: boolean) => act(() => result.current.setPin(id, pinned));
  expect(await change(true)).toBe(true);
  expect(result.current.pinnedMessage).toEqual({ id, excerpt: 'Welcome' });

  const mend = world.trouble.refuse('channel_message_pin', 400);
  expect(await change(false)).toBe(false);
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
