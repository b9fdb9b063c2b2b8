import { expect, onTestFinished, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { createDirectMessageApi } from '#direct/messages/directMessageApi.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createDmCallService } from './dmCallService.ts';

const world = openSmallWorld({ each: true });
const { ada, ben } = smallPeople;

async function openCalls() {
  const conversationId = dataOf(
    await createDirectMessageApi(sampleBackend(world.ada)).createOrOpenDirectConversation(ben.id),
  );
  const [mine, theirs] = [world.ada, world.ben].map(client => createDmCallService({ getClient: () => client })) as [
    ReturnType<typeof createDmCallService>,
    ReturnType<typeof createDmCallService>,
  ];
  return { conversationId, mine, theirs };
}

test('whoever has only knocked rings nobody', async () => {
  const { conversationId, mine } = await openCalls();
  expect(await mine.startCall(conversationId, ben.id, 'voice')).toMatchObject({ error: { code: 'DM_CALL_FORBIDDEN' } });
});

test.each(['missed', 'canceled'] as const)(
  'a call that ends %s before an answer is told, stays so, and leaves the history of one alone',
  async status => {
    world.db(friendships).insert(friendshipOf(ada.id, ben.id));
    const { conversationId, mine, theirs } = await openCalls();
    const { id } = dataOf(await mine.startCall(conversationId, ben.id, 'video'));
    expect(await theirs.startCall(conversationId, ada.id, 'voice')).toMatchObject({
      error: { code: 'DM_CALL_ALREADY_ACTIVE' },
    });
    await mine.finishCall(id, status);
    expect(await theirs.respond(id, 'accepted')).toMatchObject({ error: { code: 'DM_CALL_INVITATION_FORBIDDEN' } });
    expect(world.db(notifications).where({ recipient_id: ben.id })).toMatchObject([{ preview: 'Missed video call' }]);

    const waits = async (calls: typeof mine) => dataOf(await calls.listCalls()).map(({ isUnread }) => isUnread);
    expect([await waits(mine), await waits(theirs)]).toEqual([[false], [true]]);
    expect(await theirs.markRead(id)).toMatchObject({ ok: true });
    expect(await waits(theirs)).toEqual([false]);

    expect(await theirs.hideCall(id)).toMatchObject({ ok: true });
    expect(dataOf(await theirs.listCalls())).toEqual([]);
    expect(dataOf(await mine.listCalls())).toMatchObject([{ id, status }]);
  },
);

test('whoever follows their calls is asked to look once news of them can arrive, as one may ring already', async () => {
  const { mine } = await openCalls();
  const look = vi.fn();
  onTestFinished(mine.subscribeRealtime(ada.id, look));
  expect(look).not.toHaveBeenCalled();
  await expect.poll(world.joinedTopics).toHaveLength(1);
  await vi.waitFor(() => expect(look).toHaveBeenCalledOnce());
});
