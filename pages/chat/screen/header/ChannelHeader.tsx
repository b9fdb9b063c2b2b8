import { useRef } from 'react';
import type { WorkspaceChannel } from '#communities/records/workspaceCommunity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import './ChannelHeader.css';

export interface ChannelHeaderProps {
  channel: WorkspaceChannel;
  membersVisible: boolean;
  /** Undefined while not all members are known. */
  memberCount?: number | undefined;
  savedInChannelCount?: number | undefined;
  searchOpen: boolean;
  searchQuery: string;
  notificationsMuted?: boolean | undefined;
  onToggleMembers(): void;
  /** Absent where there are no messages to search. */
  onSearchOpen?: (() => void) | undefined;
  onSearchChange(query: string): void;
  /* What is missing can't be done here. */
  onEditTopic?: (() => void) | undefined;
  onOpenInvite?: (() => void) | undefined;
  onOpenSavedMessages?: (() => void) | undefined;
  onOpenMentionFeed: () => void;
  onToggleNotifications?: (() => void) | undefined;
}

const icons: Readonly<Record<WorkspaceChannel['type'], IconName>> = {
  text: 'hash',
  voice: 'voice',
  forum: 'forum',
  announcement: 'megaphone',
};
/** What channels are given that nobody has written a topic for. */
const unwrittenTopic = 'Start the conversation';
const takeFocus = (field: HTMLElement | null) => field?.focus();

export function ChannelHeader(props: ChannelHeaderProps) {
  const { channel, membersVisible, memberCount, searchOpen, searchQuery, onEditTopic } = props;
  const { t, locale } = useTranslation('messaging');
  const searchButton = useRef<HTMLButtonElement>(null);
  const { name, type } = channel;
  const members = t(membersVisible ? 'channel.hideMembers' : 'channel.showMembers');
  const topic = channel.topic?.trim();
  const shownTopic = topic === unwrittenTopic ? t('channel.startConversation') : topic || t('channel.noTopic');
  return (
    <PageHeader
      className="chat-header"
      icon={icons[type]}
      title={name}
      subtitle={
        searchOpen ? (
          <SearchInput
            ref={takeFocus}
            aria-label={t('channel.searchIn', { channel: name })}
            placeholder={t('channel.searchIn', { channel: name })}
            value={searchQuery}
            onChange={props.onSearchChange}
            onKeyDown={event => {
              if (event.key !== 'Escape') return;
              searchButton.current?.focus();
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
          <IconButton
            icon="users"
            label={members}
            data-tooltip={memberCount ? `${members} (${memberCount.toLocaleString(locale)})` : members}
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
          <OptionsButton {...props} />
        </>
      }
    />
  );
}

function OptionsButton(props: ChannelHeaderProps) {
  const { channel, savedInChannelCount, notificationsMuted } = props;
  const { t, locale } = useTranslation('messaging');
  const { t: tFeed } = useTranslation('feed');
  const { t: tCommon } = useTranslation('common');
  const offer = (item: Omit<MenuItem, 'onSelect'>, onSelect: (() => void) | undefined): MenuItem[] =>
    onSelect ? [{ ...item, onSelect }] : [];
  const saved = savedInChannelCount ? ` ${savedInChannelCount.toLocaleString(locale)}` : '';
  const mute = t(notificationsMuted ? 'channel.unmuteNotifications' : 'details.mute');
  return (
    <MenuButton
      icon="more"
      label={t('channel.options')}
      items={[
        ...offer({ icon: 'bookmark', label: tFeed('prototype.saved') + saved }, props.onOpenSavedMessages),
        ...offer({ icon: notificationsMuted ? 'bell' : 'bellOff', label: mute }, props.onToggleNotifications),
        { icon: 'at', label: tFeed('tabs.feed'), onSelect: props.onOpenMentionFeed },
        ...offer({ icon: 'edit', label: t('channel.editTopic') }, props.onEditTopic),
        ...offer({ icon: 'userPlus', label: t('channel.createInvite') }, props.onOpenInvite),
        {
          icon: 'copy',
          label: t('channel.copyName'),
          onSelect: () => void copyWithNotice(channel.name, tCommon('action.copied')),
        },
      ]}
    />
  );
}
