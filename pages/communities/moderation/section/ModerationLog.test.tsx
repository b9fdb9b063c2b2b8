import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleCommunity, sampleMember } from '../../rules/sampleCommunity.ts';
import { memberManagementService } from '../memberManagementService.ts';
import { ModerationLog } from './ModerationLog.tsx';

openSmallWorld({ signedIn: 'ada' });

test('the latest entries follow what moderators do', async () => {
  const { ada, ben } = smallPeople;
  const members = [{ ...sampleMember('Ben'), userId: ben.id }];
  const community = sampleCommunity({ id: small.community, ownerId: ada.id, members });
  renderInShell(<ModerationLog community={community} decisions={0} onOpenAll={vi.fn()} />, [], ada.id);
  for (const reason of ['Too loud', 'Still too loud']) {
    const timeout = { communityId: small.community, userId: ben.id, action: 'timeout', reason, minutes: 10 } as const;
    expect(await memberManagementService.moderateMember(timeout)).toMatchObject({ ok: true });
    await screen.findByText(new RegExp(`· ${reason}$`));
  }
});
