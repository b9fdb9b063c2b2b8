import { createClient } from '@supabase/supabase-js';
import { test } from 'vitest';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';

const { ada, backend } = await journey({ people: ['ada'] });

test('a link that starts the application leads to its message, wherever the person was before', async () => {
  const client = createClient(backend.address, backend.publicKey);
  await client.auth.signInWithPassword(smallPeople.ada);
  const { data } = await client.rpc('send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id: small.news,
    message_body: 'The lamp is lit',
  });
  await ada.page.getByRole('button', { name: 'Open communities' }).click();
  await ada.page.locator('.community-hub').waitFor();
  const link = `zuvan://community/${small.community}/channel/${small.news}/message/${data[0].id}`;
  await ada.restart(link);
  const lamp = ada.page.locator('.message-search-highlight', { hasText: 'The lamp is lit' });
  await lamp.hover();
  await ada.page.mouse.wheel(0, -100);
  await lamp.waitFor({ state: 'detached' });
  await ada.desktop.openUrl(link);
  await lamp.waitFor();
});
