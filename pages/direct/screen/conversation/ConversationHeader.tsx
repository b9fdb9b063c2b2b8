import { useStatusText } from '#communities/members/useStatusText.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import type { DirectConversation } from '../../records/directConversation.ts';
import { conversationMenu } from '../conversationMenu.ts';
import { participantOf } from '../participant.ts';
import './ConversationHeader.css';

interface ConversationHeaderProps {
  conversation: DirectConversation;
  search: string | undefined;
  onSearch(search: string | undefined): void;
  areDetailsOpen: boolean;
  onToggleDetails(): void;
}

const takeFocus = (field: HTMLElement | null) => field?.focus();

export function ConversationHeader(props: ConversationHeaderProps) {
  const { conversation, search, onSearch } = props;
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const person = participantOf(conversation);
  const status = useStatusText(person);
  const isSearching = search !== undefined;
  return (
    <PageHeader
      className="direct-header"
      title={
        <button
          type="button"
          aria-label={t('header.openProfile', { name: person.displayName })}
          onClick={() => void openProfile(shell, person.userId)}
        >
          <MemberAvatar member={person} size={34} imageAlt="">
            <Presence status={person.status} />
          </MemberAvatar>
          {person.displayName}
        </button>
      }
      subtitle={
        isSearching ? (
          <SearchInput
            ref={takeFocus}
            aria-label={t('redesign.searchInChat')}
            placeholder={t('redesign.searchInChat')}
            value={search}
            onChange={onSearch}
            onKeyDown={event => event.key === 'Escape' && onSearch(undefined)}
          />
        ) : (
          t('redesign.presenceHandle', { status, handle: person.username })
        )
      }
      actions={
        <>
          <IconButton
            icon={isSearching ? 'close' : 'search'}
            label={t('redesign.searchInChat')}
            pressed={isSearching}
            onClick={() => onSearch(isSearching ? undefined : '')}
          />
          <IconButton
            id="dm-info-toggle"
            icon="info"
            label={t('redesign.info')}
            pressed={props.areDetailsOpen}
            data-opens-aside
            onClick={props.onToggleDetails}
          />
          <MenuButton icon="more" label={t('header.toolsAria')} items={conversationMenu(shell, conversation)} />
        </>
      }
    />
  );
}
