import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { directConversations } from '../../conversations/directConversations.ts';
import { groupConversations } from '../../groups/groupConversations.ts';
import { ReadIssue } from '../ReadIssue.tsx';

/** Says that conversations may be missing from the list. Before anything could be read, the list says so itself. */
export function ListReadIssue() {
  const { t } = useTranslation('messaging');
  const { use } = useShell();
  const [conversations, groups] = [use(directConversations), use(groupConversations)];
  const reading = useStoreValue(conversations.reading);
  const areGroupsStale = useStoreValue(groups, ({ readFailed }) => readFailed);
  if (reading !== 'stale' && !(reading === 'done' && areGroupsStale)) return null;
  function retry() {
    void conversations.refresh();
    void groups.refresh();
  }
  return <ReadIssue onRetry={retry}>{t('list.loadFailed')}</ReadIssue>;
}
