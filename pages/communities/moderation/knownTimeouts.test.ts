import { expect, test, vi } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { communityStore } from '../joined/communityStore.ts';
import { listMemberMenu } from '../menus/memberMenu.ts';
import { sampleCommunity, sampleMember } from '../rules/sampleCommunity.ts';
import { memberManagementService } from './memberManagementService.ts';
import { feature } from './moderation.feature.ts';

openSmallWorld({ signedIn: 'ada' });

test('the menu of somebody who is timed out offers to end it', async () => {
  const { ada, ben } = smallPeople;
  const communityId = small.community;
  const shell = createShell({ userId: ada.id, features: [feature], report: vi.fn() });
  shell.start();
  const member = { ...sampleMember('Ben'), userId: ben.id };
  shell.use(communityStore).addCommunity(sampleCommunity({ id: communityId, ownerId: ada.id, members: [member] }));
  const [first, last] = ['Time out member', 'End timeout'];
  const offered = () => listMemberMenu(shell, member).flatMap(item => (item === 'line' ? [] : item.label));
  expect(offered()).toContain(first);

  const about = { communityId, userId: ben.id, reason: 'Too loud' };
  await memberManagementService.moderateMember({ ...about, action: 'timeout' });
  await vi.waitFor(() => expect(offered()).toContain(last));
  expect(offered()).not.toContain(first);
  await memberManagementService.moderateMember({ ...about, action: 'untimeout' });
  await vi.waitFor(() => expect(offered()).toContain(first));
  await shell.stop();
});
