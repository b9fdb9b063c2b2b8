/*
 * Shows somebody's saved messages, with a panel of collections beside them and a search field
 * above. Items, communities and actions come from the caller, while collections and bookmarks come
 * from useCollections; the selected collection and the search text live only in this component. On
 * a render the items are joined with their community, channel and collection into entries, then
 * narrowed by collection and by search, and drawn as cards in a virtual list. Moves and new
 * collections go back through useCollections, whose errors appear as notices above the list.
 */
import { useState } from 'react';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { VirtualList } from '#ui/lists/VirtualList.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { CollectionPanel } from './CollectionPanel.tsx';
import type { SavedMessageItem } from './savedMessageService.ts';
import { type SavedEntry, type SavedMessageActions, SavedMessageCard } from './view/SavedMessageCard.tsx';
import { useCollections } from './view/useCollections.ts';
import './SavedMessagesView.css';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';

interface SavedMessagesViewProps {
  items: readonly SavedMessageItem[];
  communities: readonly WorkspaceCommunity[];
  actions: SavedMessageActions;
}

/** The messages that somebody keeps, sorted into collections of their own. */
export function SavedMessagesView({ items, communities, actions }: SavedMessagesViewProps) {
  const { t, locale } = useTranslation('feed');
  const kept = useCollections();
  const [selectedId, setSelectedId] = useState<string>();
  const [search, setSearch] = useState('');
  // The query goes through the same toPlainLetters as the searched text further down, so that both
  // sides of the comparison are written alike.
  const query = toPlainLetters(search.trim());

  // A community that isn't among those given leaves the channel undefined too. The entry is kept
  // all the same, so that the card can still offer to remove it.
  const entries = items.map((item): SavedEntry => {
    const community = communities.find(({ id }) => id === item.communityId);
    const channel = community && findWorkspaceChannel(community, item.channelId);
    // Bookmarks are keyed by the id of the message, not by that of the saved item.
    const collectionId = kept.bookmarks.get(item.messageId)?.collectionId;
    return { id: item.id, item, community, channel, collectionId };
  });
  // Without a query everything is found. With one, an entry lacking its community or channel is
  // left out, since its card shows no preview that could explain the match.
  const isFound = ({ item, community, channel }: SavedEntry) =>
    !query ||
    (community !== undefined &&
      channel !== undefined &&
      toPlainLetters([item.preview, community.name, channel.name].join(' ')).includes(query));
  // With no collection selected, messages that lie in a collection are listed too.
  const shown = entries.filter(entry => (!selectedId || entry.collectionId === selectedId) && isFound(entry));
  // Undefined for the list of everything and while the collections aren't loaded; the header then
  // falls back to its general title.
  const selected = kept.collections.find(({ id }) => id === selectedId);

  // Selects the new collection once it is stored. After a failure the selection stays, the panel
  // gets false, and the reason shows through changeError.
  async function create(name: string): Promise<boolean> {
    const created = await kept.create(name);
    if (created) setSelectedId(created.id);
    return created !== undefined;
  }
  // The cards share one isBusy, so a move in one of them disables the collection choice in the
  // others until it is answered.
  const drawEntry = (entry: SavedEntry) => (
    <SavedMessageCard
      entry={entry}
      collections={kept.collections}
      isBusy={kept.isBusy}
      actions={actions}
      onMove={(messageId, collectionId) => void kept.move(messageId, collectionId)}
    />
  );
  return (
    <>
      <CollectionPanel
        collections={kept.collections}
        selectedId={selectedId}
        countItems={id => (id ? entries.filter(entry => entry.collectionId === id).length : entries.length)}
        isBusy={kept.isBusy}
        onSelect={setSelectedId}
        onCreate={create}
      />
      <Page
        ref={takeLostFocus}
        tabIndex={-1}
        className="saved-messages"
        label={communityMessagingCopy(locale, 'savedTitle')}
      >
        <PageHeader
          icon="bookmark"
          title={selected?.name ?? t('prototype.all')}
          actions={<SearchInput placeholder={t('prototype.searchSaved')} value={search} onChange={setSearch} />}
        />
        {kept.loadError && (
          <Notice tone="danger" action={{ label: communityMessagingCopy(locale, 'retry'), onSelect: kept.reload }}>
            {explainFailure(kept.loadError, locale)}
          </Notice>
        )}
        {kept.changeError && <Notice tone="danger">{explainFailure(kept.changeError, locale)}</Notice>}
        <ScrollArea>
          {shown.length > 0 ? (
            <VirtualList items={shown} estimate={170} label={communityMessagingCopy(locale, 'savedTitle')}>
              {drawEntry}
            </VirtualList>
          ) : (
            <EmptyRoom
              scene="shelf"
              title={t(items.length ? 'prototype.savedEmpty' : 'approvedSocial.savedEmpty')}
              text={t(items.length ? 'prototype.savedEmptyCopy' : 'approvedSocial.savedEmptyHint')}
            />
          )}
        </ScrollArea>
      </Page>
    </>
  );
}
