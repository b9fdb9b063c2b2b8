import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { createShell } from '#shell/start/createShell.ts';
import { small, smallPeople } from '../../local/backend/world/smallWorld.ts';
import { call, startSmallWorld } from '../../local/backend/world/startSmallWorld.ts';

/** As the application finds them. */
const features = import.meta.glob<Feature>(
  ['./chat.feature.ts', '../communities/communities.feature.ts', '#communities/joined/joined.feature.ts'],
  { eager: true, import: 'feature' },
);

let world: Awaited<ReturnType<typeof startSmallWorld>>;
beforeAll(async () => {
  world = await startSmallWorld();
  setBackendClientOverride(world.ben);
});
afterAll(async () => {
  setBackendClientOverride(undefined);
  await world.stop();
});

const place = { communityId: small.community, channelId: small.general };

async function open() {
  const report = vi.fn();
  const shell = createShell({ features: Object.values(features), report });
  shell.start(smallPeople.ben.id);
  await vi.waitFor(() => expect(shell.workspace.communities.find(small.community)?.structureStatus).toBe('ready'));
  const history = () => shell.workspace.messages.of(place.channelId).getSnapshot();
  const close = async () => {
    await shell.stop();
    expect(report).not.toHaveBeenCalled();
  };
  return { workspace: shell.workspace, history, close };
}

test('the workspace shows what people have said, as far back as they have', async () => {
  for (let count = 1; count <= 60; count += 1) {
    const target = { target_community_id: place.communityId, target_channel_id: place.channelId };
    await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: `${count}` });
  }
  const { workspace, history, close } = await open();
  workspace.openChannel(place);
  await vi.waitFor(() => expect(history()).toMatchObject({ status: 'ready', hasOlder: true }));
  await workspace.loadOlder(place);
  const said = history().messages.map(message => message.body);
  expect(said).toEqual(Array.from({ length: 60 }, (_, index) => `${index + 1}`));
  await close();
});
