import { Icon } from '#ui/icons/Icon.tsx';
import type { CommunityRoleRecord } from '../../records/roleRecord.ts';
import { findRoleIcon } from './roleLook.ts';
import './RoleMark.css';

interface RoleMarkProps {
  role: Pick<CommunityRoleRecord, 'color' | 'icon'>;
  /** Where no words say which icon it is. */
  label?: string;
  size?: 'l';
}

/** A role's icon in its colour, or its colour alone. */
export const RoleMark = ({ role, label, size }: RoleMarkProps) => (
  <span
    className="communities-role-mark ui-of-role"
    style={{ '--role': role.color }}
    data-size={size}
    role="img"
    aria-label={label}
    aria-hidden={!label}
  >
    {role.icon ? <Icon name={findRoleIcon(role.icon).icon} size={size ? 22 : 16} filled /> : <i />}
  </span>
);
