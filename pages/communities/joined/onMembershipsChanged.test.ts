import { expect, test, vi } from 'vitest';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { mapCommunityRow } from '../records/communityRecord.ts';
import { sampleCommunityRow } from '../rules/sampleCommunity.ts';
import { communityReader } from './communityServices.ts';
import { communityStore } from './communityStore.ts';
import { onMembershipsChanged } from './onMembershipsChanged.ts';

test('joining and leaving are told, whichever device it was on, and the first reading isn’t', async () => {
  let joined = ['sky'];
  const listCommunities = async () => {
    const data = joined.map(id => ({
      ...mapCommunityRow(sampleCommunityRow({ id })),
      currentUserMembershipUserId: 'ada',
    }));
    return { ok: true as const, data };
  };
  const provides = [provide(communityReader, { ...communityReader.absent, listCommunities })];
  const shell = createShell({ userId: 'ada', report: vi.fn(), features: [{ name: 'backend', provides }] });
  const tell = vi.fn();
  const stop = onMembershipsChanged(shell, tell);
  const calls: number[] = [];
  for (const next of [['sky'], ['sky', 'sea'], ['sea', 'sky'], [], ['sea']]) {
    joined = next;
    await shell.use(communityStore).reloadCommunities();
    calls.push(tell.mock.calls.length);
  }
  stop();
  expect(calls).toEqual([0, 1, 1, 2, 3]);
});
