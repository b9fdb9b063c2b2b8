import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

type Status = Pick<WorkspaceMember, 'status' | 'statusText'>;

/** Whoever has written no status is loaded as a "Member". */
export const writtenStatus = ({ statusText }: Status): string | undefined =>
  statusText !== 'Member' && statusText ? statusText : undefined;

/** Where nothing is written, whether they are there says more. */
export function useStatusText(member: Status): string {
  const { t } = useTranslation('messaging');
  return writtenStatus(member) ?? t(`presence.${member.status}`);
}
