import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { explainCode } from '#i18n/translation/explainCode.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tooltip } from '#ui/layers/Tooltip.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../../rules/communityPermissions.ts';
import { getMemberRoles } from '../../rules/memberRoles.ts';
import { RoleTag } from '../RoleTag.tsx';
import { refuseMember } from './refuseMember.ts';

interface MemberRolesRowProps {
  member: WorkspaceMember;
  community: WorkspaceCommunity;
  access: CommunityAccess;
  onOpen(memberId: string): void;
}

export function MemberRolesRow({ member, community, access, onOpen }: MemberRolesRowProps) {
  const { t, locale } = useTranslation('community');
  const refusal = refuseMember(community, access, member);
  const button = (
    <Button
      size="s"
      aria-label={`${t('roles.manageRoles')}: ${member.displayName}`}
      disabled={refusal !== undefined}
      data-arrow-stop={refusal ? undefined : true}
      onClick={() => onOpen(member.id)}
    >
      {t('roles.manageRoles')}
    </Button>
  );
  return (
    <ListRow
      className="communities-member-roles"
      start={
        <MemberAvatar member={member} size={40} imageAlt="">
          <Presence status={member.status} />
        </MemberAvatar>
      }
      title={member.displayName}
      // What everybody here is goes without saying.
      mark={getMemberRoles(member, community)
        .filter(role => !role.isDefault)
        .map(role => <RoleTag key={role.id} role={role} />)}
      detail={`@${member.username}`}
      quiet={refusal ? <Tooltip text={explainCode(refusal, locale, 'roleRefusal') ?? ''}>{button}</Tooltip> : button}
      hinted={!refusal}
    />
  );
}
