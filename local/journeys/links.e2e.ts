import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { journey } from './journey.ts';

declare const zuvanDesktop: DesktopBridge;

const { ada, backend } = await journey({ people: ['ada'] });

test('a link leads to its message, wherever the person was before, and so does what a search has found', async () => {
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
  await lamp.click({ button: 'right' });
  await ada.page.getByRole('menuitem', { name: 'Copy message link' }).click();
  await expect.poll(() => ada.page.evaluate(() => zuvanDesktop.clipboard.readText())).toMatchObject({ text: link });
  const scrollAway = async () => {
    await lamp.hover();
    await ada.page.mouse.wheel(0, -100);
    await lamp.waitFor({ state: 'detached' });
  };
  await scrollAway();
  await ada.desktop.openUrl(link);
  await lamp.waitFor();
  await scrollAway();
  await ada.page.getByRole('button', { name: 'Search this channel' }).click();
  await ada.page.keyboard.type('lamp');
  await ada.page.getByText('The lamp is lit').click();
  await lamp.waitFor();
  await ada.page.getByRole('button', { name: 'Search this channel' }).waitFor();
});
