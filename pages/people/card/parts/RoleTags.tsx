import { useOpenCommunityId } from '#communities/frame/useOpenCommunityId.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { getMemberRoles } from '#communities/rules/memberRoles.ts';
import { nameRole } from '#communities/rules/nameRole.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';

/** What somebody is in the community on screen. What everybody there is goes without saying. */
export function RoleTags({ userId }: { userId: string }) {
  const { t } = useTranslation('messaging');
  const openId = useOpenCommunityId();
  const roles = useShellValue(
    shell => shell.use(communityStore),
    communities => {
      const community = communities.find(({ id }) => id === openId);
      const member = community?.members.find(one => one.userId === userId);
      return member && community ? getMemberRoles(member, community).filter(role => !role.isDefault) : [];
    },
  );
  return roles.map(role => (
    <Tag key={role.id} className="people-role" style={{ '--role': role.color }}>
      {nameRole(role, t)}
    </Tag>
  ));
}
