import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { writtenStatus } from '#people/records/memberStatus.ts';

/** Of whoever has written no status, whether they are there says more. */
export function useStatusText({ status, statusText }: Pick<WorkspaceMember, 'status' | 'statusText'>): string {
  const { t } = useTranslation('messaging');
  return writtenStatus(statusText) || t(`presence.${status}`);
}
