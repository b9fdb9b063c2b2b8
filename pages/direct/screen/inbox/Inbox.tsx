import { useMemo, useState } from 'react';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { ListHeading } from '#ui/lists/ListHeading.tsx';
import { VirtualList } from '#ui/lists/VirtualList.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { DirectConversation } from '../../records/directConversation.ts';
import { ConversationRow } from './ConversationRow.tsx';
import { type Filter, listRows } from './listRows.ts';
import './Inbox.css';

interface InboxProps {
  conversations: readonly DirectConversation[];
  openId: string | undefined;
  onOpen(conversationId: string): void;
}

/** Whom the person writes with, those who wrote last at the top. */
export function Inbox({ conversations, openId, onOpen }: InboxProps) {
  const { t } = useTranslation('messaging');
  const { navigation } = useShell();
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<Filter>('all');
  const query = toPlainLetters(search.trim());
  const { rows, unread, requests } = useMemo(
    () => listRows(conversations, filter, query),
    [conversations, filter, query],
  );
  const withoutCount = (text: string) => text.replace(/\s*·\s*\d+$/u, '');
  const option = (value: Filter, label: string, count: number) => ({
    value,
    label: withoutCount(label),
    ...(count > 0 && { count }),
  });
  const headings = { pinned: t('redesign.pinned'), recent: t('redesign.recent') };
  return (
    <Panel label={t('sidebar.aria')} className="direct-inbox">
      <header>
        <h2>{t('sidebar.title')}</h2>
        <IconButton icon="userPlus" label={t('redesign.newMessage')} onClick={() => void navigation.open('friends')} />
      </header>
      <SearchInput
        aria-label={t('redesign.searchAria')}
        placeholder={t('redesign.searchPlaceholder')}
        value={search}
        onChange={setSearch}
      />
      <Segmented<Filter>
        fill
        label={t('prototype.filters')}
        value={filter}
        onChange={setFilter}
        options={[
          option('all', t('redesign.filterAll', { count: 0 }), 0),
          option('unread', t('redesign.filterUnread', { count: unread }), unread),
          option('requests', t('redesign.filterRequests', { count: requests }), requests),
        ]}
      />
      <ScrollArea>
        {rows.length ? (
          <VirtualList items={rows} estimate={56} label={t('list.recentAria')}>
            {row =>
              row.heading ? (
                <ListHeading title={headings[row.heading]} />
              ) : (
                <ConversationRow conversation={row.conversation} current={row.id === openId} onOpen={onOpen} />
              )
            }
          </VirtualList>
        ) : (
          <EmptyRoom
            small
            scene={query ? 'telescope' : 'letterbox'}
            title={t('list.emptyTitle')}
            text={t('list.emptyBody')}
          />
        )}
      </ScrollArea>
    </Panel>
  );
}
