import { expect, onTestFinished, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { fadingMarks, messageLifetime } from './fadingMarks.ts';

const world = openSmallWorld({ signedIn: 'ben' });

test('the mark of a voice room goes with the last message that shows there', async () => {
  const community_id = small.community;
  const ages = { old: 2 * messageLifetime, fading: messageLifetime - 500, fresh: 0 };
  const rooms = Object.entries(ages).map(([name, age]) => {
    const { id } = world.db(channels).insert({ community_id, name, position: 1, type: 'voice' });
    const created_at = new Date(Date.now() - age).toISOString();
    world.db(messages).insert({ community_id, channel_id: id, author_id: smallPeople.ada.id, body: name, created_at });
    return sampleChannel(id, { name, type: 'voice', unread: true });
  });
  const features = [{ name: 'voiceAside', keeps: [fadingMarks] }];
  const shell = createShell({ userId: smallPeople.ben.id, features, report: vi.fn() });
  shell.start();
  onTestFinished(shell.stop);
  const categories = [{ id: 'talk', name: 'Talk', position: 0, channels: rooms }];
  shell.use(communityStore).addCommunity(sampleCommunity({ id: community_id, categories }));
  const listMarked = () =>
    rooms
      .filter(({ id }) => findWorkspaceChannel(shell.use(communityStore).find(community_id)!, id)?.unread)
      .map(({ name }) => name);
  await vi.waitFor(() => expect(listMarked()).toEqual(['fading', 'fresh']));
  await vi.waitFor(() => expect(listMarked()).toEqual(['fresh']));
});
