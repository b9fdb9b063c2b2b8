import type { SupabaseClient } from '@supabase/supabase-js';
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { MemberRolesHost } from './assignment/MemberRolesHost.tsx';
import { CommunityMemberRoleAssignment } from './CommunityMemberRoleAssignment.tsx';
import { createMemberRoleAssignmentService, memberRoleAssignmentService } from './memberRoleAssignmentService.ts';

/** Gives whatever roles it is asked for. */
const client = {
  from: () => ({ select: () => ({ eq: async () => ({ data: [], error: null }) }) }),
  rpc: async (_procedure: string, { target_role_ids: role_ids }: { target_role_ids: string[] }) => ({
    data: { primary_role_id: role_ids[0], role_ids },
    error: null,
  }),
} as unknown as SupabaseClient;
const service = { ...createMemberRoleAssignmentService(sampleBackend(client)), subscribe: () => () => {} };
const onMemberRolesChanged = vi.fn();

function open(userId: string) {
  const community = sampleCommunity();
  render(
    <I18nProvider locale="en">
      <ScrollArea>
        <CommunityMemberRoleAssignment
          community={community}
          access={getCommunityAccess(userId, community)}
          onMemberRolesChanged={onMemberRolesChanged}
          service={service}
        />
      </ScrollArea>
    </I18nProvider>,
  );
}
const buttonOf = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name: `Change roles: ${name}` });

test.each([
  ['ada', 'ada', 'You cannot change your own roles.'],
  ['grace', 'ada', 'Use ownership transfer to change the Owner role.'],
  ['grace', 'linus', 'You cannot manage an equal or higher role.'],
])('%s can’t change the roles of %s and is told why', (userId, name, reason) => {
  open(userId);
  expect(buttonOf(name).disabled).toBe(true);
  expect(buttonOf(name).dataset.tooltip).toBe(reason);
});

test('a member gets a second role; what both allow shows at once', async () => {
  open('ada');
  fireEvent.click(buttonOf('linus'));
  const dialog = within(screen.getByRole('dialog'));
  const allowed = () => dialog.getAllByRole('listitem').map(({ textContent }) => textContent);
  expect(allowed()).not.toContain('Manage members');
  fireEvent.click(dialog.getByRole('checkbox', { name: /^Moderator/ }));
  expect(allowed()).toContain('Manage members');
  await act(async () => fireEvent.click(dialog.getByRole('button', { name: 'Save roles' })));
  const roleIds = ['sky-moderator-role', 'sky-member-role'];
  expect(onMemberRolesChanged).toHaveBeenCalledWith('membership-of-linus', roleIds, roleIds[0]);
});

test('a role that somebody else gives meanwhile stays', async () => {
  const setRoles = vi.spyOn(memberRoleAssignmentService, 'setRoles');
  const community = sampleCommunity();
  const linus = community.members.find(({ userId }) => userId === 'linus')!;
  const { shell } = renderInShell(
    <MemberRolesHost community={community} member={linus} onClose={vi.fn()} />,
    [],
    'ada',
  );
  const communities = shell.use(communityStore);
  act(() => communities.addCommunity(community));
  fireEvent.click(screen.getByRole('checkbox', { name: /^Moderator/ }));
  const roleIds = ['sky-member-role', 'sky-admin-role'];
  act(() => communities.changeCommunityMembers('sky', new Map([['linus', { roleIds }]])));
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Save roles' })));
  const given = setRoles.mock.lastCall?.[0].roles.map(({ systemKey }) => systemKey);
  expect(given).toEqual(['admin', 'moderator', 'member']);
});
