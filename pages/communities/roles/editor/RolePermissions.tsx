import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import type { CommunityKind } from '../../records/communityKind.ts';
import { getPermissionGroups } from '../../rules/communityPermissionCatalog.ts';
import { type CommunityAccess, hasCommunityPermission } from '../../rules/communityPermissions.ts';
import { roleManagementCopy } from '../roleManagementCopy.ts';

interface RolePermissionsProps {
  kind: CommunityKind;
  /** Of whoever edits the role: they pass on only what they hold. */
  access: CommunityAccess;
  capabilities: readonly string[];
  /** The owner's role grants everything, whatever is stored. */
  grantsAll: boolean;
  isEditable: boolean;
  onToggle(key: string, isGranted: boolean): void;
}

export function RolePermissions(props: RolePermissionsProps) {
  const { kind, access, capabilities, grantsAll, isEditable, onToggle } = props;
  const { t, locale } = useTranslation('community');
  const copy = roleManagementCopy(locale);
  return getPermissionGroups(kind).map(({ name, permissions }) => (
    <fieldset key={name} className="communities-role-permissions">
      <legend>{t(`permission.group.${name}`)}</legend>
      {permissions.map(({ key }) => {
        const isTheirs = hasCommunityPermission(access, key);
        return (
          <Checkbox
            key={key}
            label={t(`permission.${key}.label`)}
            hint={isEditable && !isTheirs ? copy.notYours : t(`permission.${key}.description`)}
            checked={grantsAll || capabilities.includes(key)}
            disabled={!isEditable || !isTheirs}
            onChange={isGranted => onToggle(key, isGranted)}
          />
        );
      })}
    </fieldset>
  ));
}
