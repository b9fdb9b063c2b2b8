import { useLocale, useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { CommunityRoleRecord } from '../../records/roleRecord.ts';
import { roleDisplayName } from '../../rules/roleDisplayName.ts';
import { RoleMark } from '../look/RoleMark.tsx';
import { roleManagementCopy } from '../roleManagementCopy.ts';

interface RoleListProps {
  /** The highest first. */
  roles: readonly CommunityRoleRecord[];
  currentId: string | undefined;
  /** Whether something of the role waits to be saved. */
  isUnsaved(roleId: string): boolean;
  canCreate: boolean;
  onSelect(roleId: string): void;
  onCreate(): void;
}

export function RoleList({ roles, currentId, isUnsaved, canCreate, onSelect, onCreate }: RoleListProps) {
  const copy = roleManagementCopy(useLocale());
  const { t } = useTranslation('common');
  const { t: tMessaging } = useTranslation('messaging');
  return (
    <section className="communities-role-list" aria-label={copy.hierarchy}>
      <header>
        <h3>{copy.hierarchy}</h3>
        <p>{copy.hierarchyHint}</p>
        <Button size="s" icon="plus" disabled={!canCreate} onClick={onCreate}>
          {copy.createRole}
        </Button>
      </header>
      <PathNav label={copy.hierarchy} next="raised">
        <ScrollArea overlay>
          {roles.map(role => (
            <ListRow
              key={role.id}
              start={<RoleMark role={role} />}
              title={roleDisplayName(role, tMessaging)}
              mark={isUnsaved(role.id) && <Icon name="edit" size="xs" title={t('communitySettings.unsaved')} />}
              detail={role.systemKey ? copy.systemRole : copy.customRole}
              end={<Heard instead={role.level}>{`${copy.roleLevel} ${role.level}`}</Heard>}
              current={role.id === currentId}
              onClick={() => onSelect(role.id)}
            />
          ))}
        </ScrollArea>
      </PathNav>
    </section>
  );
}
