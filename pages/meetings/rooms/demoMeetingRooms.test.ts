import { expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { createDemoMeetingRooms } from './demoMeetingRooms.ts';
import { newRoomDraft } from './meetingRoom.ts';

test('in the demo, rooms are made, moved and removed as in a real community', async () => {
  const service = createDemoMeetingRooms();
  const draft = newRoomDraft({ categories: [] });
  const create = async (title: string) =>
    dataOf(await service.create('sky', { ...draft, title, joinPolicy: 'approval_required' }));
  const [hall, attic] = [await create(' Hall '), await create('Attic')];
  const list = async () => dataOf(await service.list('sky')).map(({ title }) => title);
  expect(hall).toMatchObject({ title: 'Hall', waitingRoomEnabled: true });
  expect(await service.create('sky', draft)).toMatchObject({ error: { code: 'ROOM_NAME_REQUIRED' } });

  expect(dataOf(await service.move(hall, 'up'))).toBe(false);
  expect(dataOf(await service.move(attic, 'up'))).toBe(true);
  await service.update(hall, { ...draft, title: 'Great hall' });
  expect(await list()).toEqual(['Attic', 'Great hall']);
  const removal = { policy: 'deny', replacementId: null } as const;
  expect(await service.archive(attic, { ...removal, confirmation: 'Hall' })).toMatchObject({ ok: false });
  await service.archive(attic, { ...removal, confirmation: 'Attic' });
  expect(await list()).toEqual(['Great hall']);
});
