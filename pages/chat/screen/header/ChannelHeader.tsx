import { type ReactNode, useEffect, useRef, useState } from 'react';
import { channelIcons } from '#communities/channels/channelIcons.ts';
import type { WorkspaceChannel } from '#communities/records/workspaceCommunity.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useSearchKey } from '#shell/keyboard/useSearchKey.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItems } from '#ui/layers/MenuPopup.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { takeFocus } from '#ui/surroundings/takeFocus.ts';
import './ChannelHeader.css';

export interface ChannelHeaderProps {
  channel: WorkspaceChannel;
  membersVisible: boolean;
  /** Undefined while not all members are known. */
  memberCount?: number | undefined;
  searchOpen: boolean;
  searchQuery: string;
  onToggleMembers(): void;
  /** Absent where there are no messages to search. */
  onSearchOpen?: (() => void) | undefined;
  onSearchChange(query: string): void;
  /** Stands before the other tools. */
  children?: ReactNode;
  /** Absent for those who can't. */
  onEditTopic?: (() => void) | undefined;
  /** What else there is to do with the channel. */
  listMenu(): MenuItems;
}

/** What channels are given that nobody has written a topic for. */
const unwrittenTopic = 'Start the conversation';

export function ChannelHeader(props: ChannelHeaderProps) {
  const { channel, membersVisible, memberCount, searchOpen, searchQuery, onEditTopic } = props;
  const { t, locale } = useTranslation('messaging');
  const searchButton = useRef<HTMLButtonElement>(null);
  /** Where somebody has begun to search by keys, and goes on afterwards. */
  const writer = useRef<HTMLElement>(null);
  const [searchField, setSearchField] = useState<HTMLInputElement | null>(null);
  useEffect(() => takeFocus(searchField), [searchField]);
  function search() {
    if (!searchField) {
      writer.current = document.activeElement instanceof HTMLTextAreaElement ? document.activeElement : null;
      return props.onSearchOpen?.();
    }
    // Who searches already goes on with other words.
    searchField.focus();
    searchField.select();
  }
  useSearchKey(props.onSearchOpen && search);
  const { name, type } = channel;
  const members = t(membersVisible ? 'channel.hideMembers' : 'channel.showMembers');
  const topic = channel.topic?.trim();
  const shownTopic = topic === unwrittenTopic ? t('channel.startConversation') : topic || t('channel.noTopic');
  return (
    <PageHeader
      className={`chat-header ${searchOpen ? 'chat-header-search' : ''}`}
      icon={channelIcons[type]}
      title={name}
      subtitle={
        searchOpen ? (
          <SearchInput
            ref={setSearchField}
            aria-label={t('channel.searchIn', { channel: name })}
            placeholder={t('channel.searchIn', { channel: name })}
            clearLabel={t('channel.clearSearch')}
            value={searchQuery}
            onChange={props.onSearchChange}
            onKeyDown={event => {
              if (event.key !== 'Escape') return;
              (writer.current ?? searchButton.current)?.focus();
              writer.current = null;
              props.onSearchOpen?.();
            }}
          />
        ) : (
          <>
            {type !== 'text' && <Tag>{t(`channel.kind.${type}`)}</Tag>}
            <button
              type="button"
              disabled={!onEditTopic}
              data-tooltip={onEditTopic ? t('channel.editTopic') : shownTopic}
              onClick={onEditTopic}
            >
              {shownTopic}
            </button>
          </>
        )
      }
      actions={
        <>
          {props.children}
          <IconButton
            icon="users"
            label={members}
            data-tooltip={memberCount ? `${members} (${writeNumber(memberCount, locale)})` : members}
            pressed={membersVisible}
            data-opens-aside
            onClick={props.onToggleMembers}
          />
          {props.onSearchOpen && (
            <IconButton
              ref={searchButton}
              icon={searchOpen ? 'close' : 'search'}
              label={t(searchOpen ? 'channel.closeSearch' : 'channel.searchChannel')}
              pressed={searchOpen}
              onClick={props.onSearchOpen}
            />
          )}
          <MenuButton icon="more" label={t('channel.options')} items={props.listMenu} />
        </>
      }
    />
  );
}
