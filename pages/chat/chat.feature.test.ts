import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { createShell } from '#shell/start/createShell.ts';
import { messageStore } from './history/messageStore.ts';

/** As the application finds them. */
const features = import.meta.glob<Feature>(['./chat.feature.ts', '../communities/communities.feature.ts'], {
  eager: true,
  import: 'feature',
});

const world = openSmallWorld({ signedIn: 'ben' });
beforeAll(() => void vi.stubGlobal('location', { search: '' }));
afterAll(() => void vi.unstubAllGlobals());

const place = { communityId: small.community, channelId: small.general };

async function open() {
  const report = vi.fn();
  const shell = createShell({ userId: smallPeople.ben.id, features: Object.values(features), report });
  shell.start();
  await vi.waitFor(() => expect(shell.use(communityStore).find(small.community)?.structureStatus).toBe('ready'));
  const history = () => shell.use(messageStore).of(place.channelId).getSnapshot();
  const close = async () => {
    await shell.stop();
    expect(report).not.toHaveBeenCalled();
  };
  return { use: shell.use, history, close };
}

test('the workspace shows what people have said, as far back as they have', async () => {
  for (let count = 1; count <= 60; count += 1) {
    const target = { target_community_id: place.communityId, target_channel_id: place.channelId };
    await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: `${count}` });
  }
  const { use, history, close } = await open();
  use(messageStore).openChannel(place);
  await vi.waitFor(() => expect(history()).toMatchObject({ status: 'ready', hasOlder: true }));
  await use(messageStore).loadOlder(place);
  const said = history().messages.map(message => message.body);
  expect(said).toEqual(Array.from({ length: 60 }, (_, index) => `${index + 1}`));
  await close();
});
