import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { explainCode } from '#i18n/translation/explainCode.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tooltip } from '#ui/layers/Tooltip.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../../rules/communityAccess.ts';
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
    <div className="communities-member-roles">
      <ListRow
        start={<MemberAvatar member={member} size={44} imageAlt="" />}
        title={member.displayName}
        detail={`@${member.username}`}
      />
      <span>
        {getMemberRoles(member, community).map(role => (
          <RoleTag key={role.id} role={role} />
        ))}
      </span>
      {refusal ? <Tooltip text={explainCode(refusal, locale, 'roleRefusal') ?? ''}>{button}</Tooltip> : button}
    </div>
  );
}
