import { type ReactNode, useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItems } from '#ui/layers/MenuPopup.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { takeFocus } from '#ui/surroundings/takeFocus.ts';
import './TalkHeader.css';

export interface TalkHeaderProps {
  /** Undefined while nobody searches in the conversation. */
  search: string | undefined;
  onSearch(search: string | undefined): void;
  areDetailsOpen: boolean;
  /** Absent where there is no room for details. */
  onToggleDetails?: (() => void) | undefined;
}

interface Subject {
  /** A button with a face and a name. */
  title: ReactNode;
  /** Of several parts only those show that there is room for. */
  subtitle: string | readonly string[];
  /** What the button for the details is called. */
  detailsLabel?: string;
  /** The ways to speak instead of writing. */
  calls?: ReactNode;
  menu: MenuItems;
}

/** Who is spoken with, the search in what was said, and the ways to the rest. */
export function TalkHeader(props: TalkHeaderProps & Subject) {
  const { title, subtitle, calls, menu, search, onSearch } = props;
  const { t } = useTranslation('messaging');
  const isSearching = search !== undefined;
  const searchButton = useRef<HTMLButtonElement>(null);
  return (
    <PageHeader
      className="direct-header"
      title={title}
      subtitle={
        isSearching ? (
          <SearchInput
            ref={takeFocus}
            aria-label={t('header.searchPlaceholder')}
            placeholder={t('header.searchPlaceholder')}
            value={search}
            onChange={onSearch}
            onKeyDown={event => {
              if (event.key !== 'Escape') return;
              searchButton.current?.focus();
              onSearch(undefined);
            }}
          />
        ) : (
          [subtitle].flat().map((part, at) => <span key={part}>{at ? ` · ${part}` : part}</span>)
        )
      }
      actions={
        <>
          {calls}
          <IconButton
            ref={searchButton}
            icon={isSearching ? 'close' : 'search'}
            label={t(isSearching ? 'header.closeSearch' : 'redesign.searchInChat')}
            pressed={isSearching}
            onClick={() => onSearch(isSearching ? undefined : '')}
          />
          {props.onToggleDetails && (
            <IconButton
              id="dm-info-toggle"
              icon="info"
              label={props.detailsLabel ?? t('redesign.info')}
              pressed={props.areDetailsOpen}
              data-opens-aside
              onClick={props.onToggleDetails}
            />
          )}
          <MenuButton icon="more" label={t('header.toolsAria')} items={menu} />
        </>
      }
    />
  );
}
