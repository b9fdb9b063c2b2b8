import { networkStatusService } from '#core/network/networkStatusService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { directConversations } from '../../conversations/directConversations.ts';
import { groupConversations } from '../../groups/groupConversations.ts';

/**
 * Says that conversations may be missing from the list, or what was written in the open group. Before anything could be
 * read, the list says so itself, and without a connection another notice says enough.
 */
export function ListReadIssue() {
  const { t } = useTranslation('messaging');
  const { use } = useShell();
  const [conversations, groups] = [use(directConversations), use(groupConversations)];
  const isOffline = useStoreValue(networkStatusService, ({ product }) => product === 'OFFLINE');
  const reading = useStoreValue(conversations.reading);
  const areGroupsStale = useStoreValue(groups, ({ readFailed }) => readFailed);
  if (isOffline || (reading !== 'stale' && !(reading === 'done' && areGroupsStale))) return null;
  function retry() {
    void conversations.refresh();
    void groups.refresh();
  }
  return (
    <Notice tone="warning" icon="warning" action={{ label: t('action.retry'), onSelect: retry }}>
      {t('list.loadFailed')}
    </Notice>
  );
}
