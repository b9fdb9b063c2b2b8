import type { WorkspaceMember } from '#communities/records/workspaceCommunity.ts';
import { getCommunityAccess, hasCommunityPermission } from '#communities/rules/communityAccess.ts';
import type { CommunityPermissionKey } from '#communities/rules/permissionCatalogue.ts';
import { canModerateMember, type ModerationAction } from '#communities/rules/roleHierarchy.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { MenuItem, MenuItems } from '#ui/layers/MenuPopup.tsx';
import type { Shell } from '../kernel/shell.ts';
import { showProfile } from '../navigation/openProfile.ts';
import { systemText } from '../notices/systemText.ts';
import {
  type MemberAction,
  memberActions,
  moderateVoice,
  moderationDialog,
  reportDialog,
  type VoiceModeration,
} from './menuServices.ts';

/** Somebody in a voice room. */
export interface MenuParticipant {
  readonly id: string;
  readonly isLocal: boolean;
}

const moderation = {
  timeout: 'context.timeoutMember',
  kick: 'context.removeMember',
  ban: 'context.banMember',
} as const;

/** What a person offers wherever they are listed; in a voice room also what can be done there. */
export function listMemberMenu(shell: Shell, member: WorkspaceMember, participant?: MenuParticipant): MenuItems {
  const { features, navigation } = shell;
  const { userId, displayName: name } = member;
  const t = createTranslator('messaging', localizationService.getLanguage());
  const items = [
    { label: systemText('context.viewProfile', { name }), onSelect: () => void showProfile(shell, member) },
    features.screenOf('directMessages') && {
      label: systemText('profile.message'),
      onSelect: () => void navigation.open({ view: 'directMessages', userId }),
    },
    features.screenOf('friends') && { label: t('sidebar.friends'), onSelect: () => void navigation.open('friends') },
    ...listMemberActions(shell, member, participant),
  ];
  return items.filter(item => item !== undefined);
}

/** What can be done with somebody, without the ways that lead to them. */
export const listMemberActions = (
  shell: Shell,
  member: WorkspaceMember,
  participant?: MenuParticipant,
): MemberAction[] => [
  ...shell.features.entriesOf(memberActions).flatMap(list => list(shell, member)),
  ...listReport(shell, member),
  ...(participant && !participant.isLocal ? listVoiceModeration(shell, member, participant) : []),
  ...listModeration(shell, member),
];

function listReport({ workspace, dialogs, use, userId: ownId }: Shell, member: WorkspaceMember): MenuItem[] {
  const { userId, displayName: name, username } = member;
  const t = createTranslator('messaging', localizationService.getLanguage());
  const dialog = use(reportDialog);
  if (!dialog) return [];
  const shared = workspace.communities.getSnapshot().find(one => one.members.some(other => other.userId === userId));
  const communityId = (shared ?? workspace.selection.getSnapshot().community).id;
  const target = { communityId, targetType: 'user' as const, targetId: userId, label: `${name} (@${username})` };
  const report = () => void dialogs.open(dialog, { target });
  return [{ label: t('details.reportUser'), disabled: userId === ownId, onSelect: report }];
}

function getActiveAccess({ workspace, userId = '' }: Shell) {
  const { community } = workspace.selection.getSnapshot();
  return { community, access: getCommunityAccess(userId, community) };
}

function listVoiceModeration(
  shell: Shell,
  { displayName: name }: WorkspaceMember,
  { id }: MenuParticipant,
): MenuItem[] {
  const moderate = shell.use(moderateVoice);
  const { access } = getActiveAccess(shell);
  const offer = (keys: readonly CommunityPermissionKey[], action: VoiceModeration, item: Omit<MenuItem, 'onSelect'>) =>
    moderate && keys.some(key => hasCommunityPermission(access, key))
      ? [{ ...item, onSelect: () => moderate(id, action) }]
      : [];
  return [
    ...offer(['muteMembers', 'manageVoiceRoom'], 'mute', { label: systemText('context.muteMemberVoice', { name }) }),
    ...offer(['removeFromVoice', 'manageVoiceRoom'], 'remove', {
      label: systemText('context.removeMemberVoice', { name }),
      tone: 'danger',
    }),
    ...offer(['manageVoiceRoom'], 'deny_screen_share', { label: systemText('context.stopMemberScreen') }),
  ];
}

function listModeration(shell: Shell, member: WorkspaceMember): MenuItem[] {
  const dialog = shell.use(moderationDialog);
  const { community, access } = getActiveAccess(shell);
  if (!dialog || !community.members.some(({ userId }) => userId === member.userId)) return [];
  return (Object.keys(moderation) as ModerationAction[])
    .filter(action => canModerateMember(access, community, member, action))
    .map(action => ({
      label: systemText(moderation[action]),
      ...(action !== 'timeout' && { tone: 'danger' as const }),
      onSelect: () => void shell.dialogs.open(dialog, { community, member, action }),
    }));
}
