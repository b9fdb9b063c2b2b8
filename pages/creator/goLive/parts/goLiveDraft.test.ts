import { expect, test } from 'vitest';
import type { Shell } from '#shell/kernel/shell.ts';
import type { BroadcasterScheduleItem } from '../../channel/scheduleItem.ts';
import type { BroadcastTarget } from '../ownLiveSessionService.ts';
import { type GoLiveDraft, goLiveDraft, takePlan } from './goLiveDraft.ts';

const draft = { title: 'Pots', languageCode: 'en', destination: 'category', channelId: 'den' } as GoLiveDraft;
const plan = {
  id: 'p',
  title: 'Kettles',
  category: 'gaming',
  visibility: 'public',
  communityId: null,
  channelId: null,
};
const targets = [
  { communityId: 'one', channelId: 'den', publicDiscoverable: false },
  { communityId: 'two', channelId: 'hall', publicDiscoverable: false },
  { communityId: 'two', channelId: 'stage', publicDiscoverable: true },
] as BroadcastTarget[];

test.each([
  ['for everybody, from where everybody may watch', {}, true, 'category', 'stage'],
  ['for everybody, from a room that isn’t open to all', { communityId: 'two' }, true, 'community', 'hall'],
  ['for everybody, from the room it names', { communityId: 'two', channelId: 'stage' }, true, 'category', 'stage'],
  ['for a room that is closed by now', { communityId: 'two', channelId: 'loft' }, true, 'community', 'loft'],
  ['for a community that has no room any more', { communityId: 'three' }, true, 'community', 'none'],
  ['for everybody, by somebody who may not', {}, false, 'community', null],
  ['for followers', { visibility: 'followers' }, true, 'community', null],
])('a plan %s', (_, changes, mayBePublic, destination, channelId) => {
  const taken = takePlan(draft, { ...plan, ...changes } as BroadcasterScheduleItem, targets, mayBePublic);
  expect(taken).toMatchObject({ title: 'Kettles', category: 'game', languageCode: 'en', plan: { id: 'p' } });
  expect([taken.destination, taken.channelId]).toEqual([destination, channelId]);
});

test('what was written for a planned stream waits while another one is prepared', () => {
  const own = goLiveDraft.make({ userId: 'ada' } as Shell);
  const planned = plan as BroadcasterScheduleItem;
  const begin = () => own.turnToPlan(planned, last => takePlan(last, planned, targets, true));
  begin();
  own.update(last => ({ ...last, description: 'With a lid' }));
  own.forgetPlan();
  own.update(last => ({ ...last, hasMicrophone: false }));
  expect(own.getSnapshot()).toMatchObject({ plan: null, description: '' });
  begin();
  expect(own.getSnapshot()).toMatchObject({ plan, description: 'With a lid', hasMicrophone: false });
});
