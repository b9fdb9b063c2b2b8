import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import { roleDisplayName } from '../rules/roleDisplayName.ts';
import './RoleTag.css';

/** A role's name in its colour, beside somebody who has it. */
export function RoleTag({ role }: { role: Pick<CommunityRoleRecord, 'systemKey' | 'name' | 'color'> }) {
  const { t } = useTranslation('messaging');
  return (
    <Tag className="communities-role ui-of-role" style={{ '--role': role.color }}>
      {roleDisplayName(role, t)}
    </Tag>
  );
}
