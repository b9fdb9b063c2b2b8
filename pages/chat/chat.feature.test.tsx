import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { createShell } from '#shell/kernel/shell.ts';
import { small, smallPeople } from '../../local/backend/world/smallWorld.ts';
import { call, startSmallWorld } from '../../local/backend/world/startSmallWorld.ts';

/** As the application finds them. */
const features = import.meta.glob<Feature>(
  ['./chat.feature.ts', '../communities/communities.feature.ts', '../shell/communities/workspace.feature.ts'],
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

test('the workspace shows what people have said, as far back as they have', async () => {
  const place = { communityId: small.community, channelId: small.general };
  for (let count = 1; count <= 60; count += 1) {
    const target = { target_community_id: place.communityId, target_channel_id: place.channelId };
    await call(world.ada, 'send_text_message_idempotent', { ...target, message_body: `${count}` });
  }
  const report = vi.fn();
  const shell = createShell({ features: Object.values(features), report });
  const { workspace } = shell;
  const history = () => workspace.messages.of(place.channelId).getSnapshot();

  shell.start(smallPeople.ben.id);
  await workspace.reloadCommunities();
  const close = workspace.openChannel(place);
  await vi.waitFor(() => expect(history()).toMatchObject({ status: 'ready', hasOlder: true }));
  await workspace.loadOlder(place);
  expect(history().messages.map(message => message.body)).toEqual(
    Array.from({ length: 60 }, (_, said) => `${said + 1}`),
  );
  close();
  await shell.stop();
  expect(report).not.toHaveBeenCalled();
});
