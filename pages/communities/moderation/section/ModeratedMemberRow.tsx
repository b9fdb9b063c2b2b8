import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../../rules/communityPermissions.ts';
import { getMemberRoles } from '../../rules/memberRoles.ts';
import { roleDisplayName } from '../../rules/roleDisplayName.ts';
import { canModerateMember, type ModerationAction } from '../../rules/roleHierarchy.ts';
import type { MemberModerationState } from '../memberManagementService.ts';
import { describeRestriction } from './describeRestriction.ts';

interface ModeratedMemberProps {
  member: WorkspaceMember;
  community: WorkspaceCommunity;
  access: CommunityAccess;
  onModerate(member: WorkspaceMember, action: ModerationAction): void;
}

function HighestRole({ member, community }: Pick<ModeratedMemberProps, 'member' | 'community'>) {
  const { t } = useTranslation('messaging');
  const [role] = getMemberRoles(member, community);
  return <Tag>{role ? roleDisplayName(role, t) : t('role.member')}</Tag>;
}

export function ModeratedMemberRow(props: ModeratedMemberProps) {
  const { member, community } = props;
  return (
    <ListRow
      className="communities-moderated-member"
      start={<MemberAvatar member={member} size={38} imageAlt="" />}
      title={member.displayName}
      mark={<HighestRole member={member} community={community} />}
      detail={`@${member.username}`}
      quiet={<ModerationButtons {...props} actions={['timeout', 'kick', 'ban']} />}
      hinted
    />
  );
}

interface ModerationButtonsProps extends ModeratedMemberProps {
  actions: readonly ModerationAction[];
}

function ModerationButtons({ member, community, access, actions, onModerate }: ModerationButtonsProps) {
  const { t } = useTranslation('community');
  const possible = actions.filter(action => canModerateMember(access, community, member, action));
  return possible.map(action => (
    <Button
      key={action}
      size="s"
      kind="quiet"
      data-action={action}
      aria-label={`${t(`moderation.action.${action}`)}: ${member.displayName}`}
      onClick={() => onModerate(member, action)}
    >
      {t(`moderation.action.${action}`)}
    </Button>
  ));
}

interface RestrictionRowProps extends Omit<ModeratedMemberProps, 'member'> {
  restriction: MemberModerationState;
  /** Missing for somebody who isn't there any more. */
  member: WorkspaceMember | undefined;
  /** Without it somebody else has to end it. */
  onLift: ((restriction: MemberModerationState) => void) | undefined;
}

/** Somebody who only reads for a while, or can't come back. */
export function RestrictionRow({ restriction, onLift, member, ...rest }: RestrictionRowProps) {
  const { t } = useTranslation('community');
  const shell = useShell();
  const { type, userId, displayName } = restriction;
  const about = describeRestriction(restriction, t);
  return (
    <ListRow
      className="communities-moderated-member"
      start={<MemberAvatar member={findPerson(shell, userId) ?? { userId, displayName }} size={38} imageAlt="" />}
      title={displayName}
      mark={member && <HighestRole member={member} community={rest.community} />}
      detail={member ? `@${member.username} · ${about}` : about}
      quiet={member && <ModerationButtons {...rest} member={member} actions={['kick', 'ban']} />}
      hinted
      end={
        onLift && (
          <Button
            size="s"
            aria-label={`${t(type === 'ban' ? 'moderation.action.unban' : 'moderation.action.untimeout')}: ${displayName}`}
            onClick={() => onLift(restriction)}
          >
            {t(type === 'ban' ? 'moderation.action.unban' : 'moderation.action.untimeout')}
          </Button>
        )
      }
    />
  );
}
