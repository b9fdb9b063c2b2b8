import { Tag } from '#ui/controls/Tag.tsx';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import './RoleTag.css';

/** A role's name in its colour, beside somebody who has it. */
export const RoleTag = ({ role }: { role: Pick<CommunityRoleRecord, 'name' | 'color'> }) => (
  <Tag className="communities-role" style={{ '--role': role.color }}>
    {role.name}
  </Tag>
);
