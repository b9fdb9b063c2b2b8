import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { createDemoFriendService } from './demoFriendService.ts';

test('the friends of the demo data can be asked, accepted, removed and blocked', async () => {
  const blocked = createStore<readonly string[]>([]);
  const service = createDemoFriendService(blocked);
  const names = () => service.getSnapshot().friends.map(({ userId }) => userId);
  expect(await service.sendFriendRequest(' user-joost ')).toMatchObject({ ok: true });
  expect(await service.sendFriendRequest('user-joost')).toMatchObject({ error: { code: 'DUPLICATE_REQUEST' } });
  const [theirs, mine] = service.getSnapshot().requests;
  expect(await service.acceptFriendRequest(mine!.id)).toMatchObject({ error: { code: 'NOT_FOUND' } });
  expect(await service.acceptFriendRequest(theirs!.id)).toMatchObject({ ok: true });
  expect(await service.sendFriendRequest('user-selin')).toMatchObject({ error: { code: 'ALREADY_FRIENDS' } });
  await service.removeFriend('user-tom');
  expect(names()).toEqual(['user-ines', 'user-selin']);
  blocked.set(['user-ines']);
  expect(names()).toEqual(['user-selin']);
});
