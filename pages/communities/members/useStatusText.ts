import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

/** Whoever has written no status is loaded as a "Member": whether they are there says more. */
export function useStatusText({ status, statusText }: Pick<WorkspaceMember, 'status' | 'statusText'>): string {
  const { t } = useTranslation('messaging');
  return statusText && statusText !== 'Member' ? statusText : t(`presence.${status}`);
}
