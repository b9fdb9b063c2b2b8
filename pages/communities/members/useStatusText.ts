import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { WorkspaceMember } from '../records/workspaceCommunity.ts';

/** Whoever has written no status is loaded as a "Member", which reads in the language of the interface. */
export function useStatusText({ statusText }: Pick<WorkspaceMember, 'statusText'>): string {
  const { t } = useTranslation('messaging');
  return statusText === 'Member' ? t('role.member') : statusText;
}
