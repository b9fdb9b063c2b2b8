import { useState } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { renameRefusal } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { CommunityRoleRecord } from '../../records/roleRecord.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getPermissionGroups, type PermissionGroup } from '../../rules/communityPermissionCatalog.ts';
import type { CommunityAccess } from '../../rules/communityPermissions.ts';
import { getMemberRoles, getRoleLevel } from '../../rules/memberRoles.ts';
import { roleDisplayName } from '../../rules/roleDisplayName.ts';
import { canManageRole } from '../../rules/roleHierarchy.ts';
import { RoleMark } from '../look/RoleMark.tsx';
import type { memberRoleAssignmentService } from '../memberRoleAssignmentService.ts';
import { roleManagementCopy } from '../roleManagementCopy.ts';
import './MemberRoleDialog.css';

interface MemberRoleDialogProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  member: WorkspaceMember;
  service: Pick<typeof memberRoleAssignmentService, 'setRoles'>;
  onClose(): void;
  onSaved(member: WorkspaceMember): void;
}

/** Chooses the roles of one member and shows what they allow together. */
export function MemberRoleDialog({ community, access, member, service, onClose, onSaved }: MemberRoleDialogProps) {
  const { t, locale } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  // Only what the person has ticked: roles that others give or take meanwhile stay as they are.
  const [changes, setChanges] = useState<Readonly<Record<string, boolean>>>({});
  const held = getMemberRoles(member, community);
  const chosen = community.roles.filter(role => changes[role.id] ?? held.includes(role));
  const ranked = community.roles.toSorted((one, other) => getRoleLevel(other) - getRoleLevel(one));
  const nameOf = ({ systemKey }: CommunityRoleRecord) =>
    systemKey ? tMessaging(`role.${systemKey}`) : roleManagementCopy(locale).customRole;

  async function save() {
    const reason = `Updated assigned roles for ${member.displayName}`;
    const answer = await service.setRoles({ community, access, member, roles: chosen, reason });
    if (answer.ok) onSaved(answer.data);
    return renameRefusal(answer, { PERMISSION_DENIED: 'ROLE_ASSIGNMENT_DENIED' });
  }

  return (
    <FormDialog
      size="l"
      kicker={t('roles.memberAccess')}
      title={t('roles.memberTitle', { name: member.displayName })}
      description={t('roles.memberHint')}
      className="communities-member-role-dialog"
      topic="roleRefusal"
      verb={t('roles.saveRoles')}
      busyVerb={t('admin.saving')}
      isComplete={chosen.length > 0}
      foot={<span>{t('roles.roleCount', { count: chosen.length })}</span>}
      onSubmit={save}
      onClose={onClose}
    >
      <div>
        <fieldset>
          <legend>{t('roles.assignedAvailable')}</legend>
          {ranked.map(role => (
            <Checkbox
              key={role.id}
              label={
                <>
                  <RoleMark role={role} />
                  {roleDisplayName(role, tMessaging)}
                </>
              }
              hint={t('roles.hierarchyLabel', { level: getRoleLevel(role), roleType: nameOf(role) })}
              checked={chosen.includes(role)}
              disabled={!canManageRole(access, role)}
              onChange={isGiven => setChanges(last => ({ ...last, [role.id]: isGiven }))}
            />
          ))}
        </fieldset>
        <EffectivePermissions community={community} roles={chosen} />
      </div>
    </FormDialog>
  );
}

function EffectivePermissions({
  community,
  roles,
}: Pick<WorkspaceCommunity, 'roles'> & { community: WorkspaceCommunity }) {
  const { t } = useTranslation('community');
  const held = new Set(roles.flatMap(role => role.capabilities));
  const all = getPermissionGroups(community.kind);
  const groups = all.flatMap(({ name, permissions }) => {
    const granted = permissions.filter(({ key }) => held.has(key));
    return granted.length ? [{ name, permissions: granted }] : [];
  });
  return (
    <section aria-label={t('roles.effective')}>
      <h3>{t('roles.effective')}</h3>
      <div className="communities-member-permissions">
        {groups.length ? <Permissions groups={groups} /> : <p>{t('roles.noPermissions')}</p>}
        {/* Holds the place of all that roles can allow, so that none moves away from under the pointer. */}
        <Permissions groups={all} isPlaceholder />
      </div>
    </section>
  );
}

function Permissions({ groups, isPlaceholder }: { groups: readonly PermissionGroup[]; isPlaceholder?: true }) {
  const { t } = useTranslation('community');
  return (
    <div aria-hidden={isPlaceholder}>
      {groups.map(({ name, permissions }) => (
        <div key={name}>
          <h4>{t(`permission.group.${name}`)}</h4>
          <ul>
            {permissions.map(({ key }) => (
              <li key={key}>
                <Tag size="m" data-tooltip={t(`permission.${key}.description`)}>
                  {t(`permission.${key}.label`)}
                </Tag>
              </li>
            ))}
          </ul>
        </div>
      ))}
    </div>
  );
}
