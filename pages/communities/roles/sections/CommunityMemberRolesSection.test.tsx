/*
 * Checks that a second request for join requests, started by a returning connection, doesn't
 * replace the member list with a placeholder. The typed search text is the witness: it would be
 * lost if the list were taken down and built again.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import type { ManagementSectionProps } from '../../management/managementSection.ts';
import { joinRequestService } from '../../requests/joinRequestService.ts';
import { getCommunityAccess } from '../../rules/communityPermissions.ts';
import { sampleCommunity } from '../../rules/sampleCommunity.ts';
import { CommunityMemberRolesSection } from './CommunityMemberRolesSection.tsx';

test('whoever is at work among the members stays there when the connection comes back', async () => {
  // The first answer is a failure, which ends the waiting and lets the section appear. Later calls
  // get the promise below.
  const list = vi.spyOn(joinRequestService, 'list').mockResolvedValueOnce(failure('NETWORK'));
  // This promise never settles, so the second request is still waiting when the search field is
  // checked.
  list.mockReturnValue(new Promise(() => {}));
  const become = controlNetwork('offline');
  const community = sampleCommunity();
  const props = { community, access: getCommunityAccess('ada', community) } as ManagementSectionProps;
  renderInShell(
    <ScrollArea>
      <CommunityMemberRolesSection {...props} />
    </ScrollArea>,
    [],
    'ada',
  );
  fireEvent.change(await screen.findByRole('searchbox'), { target: { value: 'gra' } });
  become({ state: 'online' });
  // Without this wait the field could be checked before the new request had even begun.
  await waitFor(() => expect(list).toHaveBeenCalledTimes(2));
  expect(screen.getByRole('searchbox')).toHaveProperty('value', 'gra');
  vi.restoreAllMocks();
});
