import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { createDirectMessageApi } from '#direct/messages/directMessageApi.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { dmCallHistory } from './dmCallHistory.ts';
import { createDmCallService, dmCallService } from './parts/dmCallService.ts';

const world = openSmallWorld({ signedIn: 'ben' });
const { ada, ben } = smallPeople;

test('a missed call that somebody saw without a connection is read once there is one', async () => {
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const conversation = dataOf(
    await createDirectMessageApi(sampleBackend(world.ada)).createOrOpenDirectConversation(ben.id),
  );
  const ofAda = createDmCallService({ getClient: () => world.ada });
  await ofAda.finishCall(dataOf(await ofAda.startCall(conversation, ben.id, 'voice')).id, 'missed');

  const history = createShell({ features: [], userId: ben.id, report: () => {} }).use(dmCallHistory);
  await history.refresh();
  const mend = world.trouble.refuse('mark_direct_call_read', 503);
  await history.markConversationRead(conversation);
  mend();
  await history.refresh();
  await expect.poll(async () => dataOf(await dmCallService.listCalls())).toMatchObject([{ isUnread: false }]);

  await history.refresh();
  const shown = history.getSnapshot();
  await history.refresh();
  expect(history.getSnapshot()).toBe(shown);
});
