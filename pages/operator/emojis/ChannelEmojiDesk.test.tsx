import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { channel_emojis } from '#local/backend/modules/creator/channelEmojis.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ChannelEmojiDesk } from './ChannelEmojiDesk.tsx';
import { emojiQueue } from './emojiQueue.ts';

const world = openSmallWorld({ signedIn: 'dora' });

test('an operator without a channel of their own decides about the emojis of creators', async () => {
  const [id, publisher_id] = [crypto.randomUUID(), smallPeople.ben.id];
  world.db(channel_emojis).insert({ id, publisher_id, name: 'kettle', tier: 1, path: `${publisher_id}/${id}.png` });
  expect(await emojiQueue.readWaiting()).toMatchObject({ data: { data: { count: 1 } } });
  renderInShell(<ChannelEmojiDesk />);
  fireEvent.click(await screen.findByRole('button', { name: 'Approve: kettle' }));
  await screen.findByText('No records to show.');
  expect(world.db(channel_emojis).get(id)).toMatchObject({ state: 'approved' });
  const reported = { p_emoji_id: id, p_reason: 'other' };
  await world.cem.rpc('report_channel_emoji_v1', reported);
  fireEvent.click(screen.getByRole('button', { name: 'Refresh access' }));
  await screen.findByText(/somebody has reported them/);

  setBackendClientOverride(world.ben);
  expect(await emojiQueue.look()).toMatchObject({ error: { code: 'FORBIDDEN' } });
});
