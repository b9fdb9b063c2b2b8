/*
 * Brings together the search field, the category tabs and the grids of standard, community and
 * channel emojis. Typed text searches beyond the chosen category, and choosing a category clears
 * the text. Standard emojis follow the deferred text and may lag a moment behind, whereas the
 * named pictures are filtered by what is typed right now. The choice itself is left to the
 * callbacks.
 */
import { useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { channelEmojis, channelEmojiToken } from '../channelEmojis.ts';
import type { RecentEmoji } from '../emojiRecents.ts';
import { CategoryTabs } from './CategoryTabs.tsx';
import { EmojiGrid } from './EmojiGrid.tsx';
import { type OfferedEmoji, offerEmojis, type PickerCategory } from './emojiOffer.ts';
import { NamedPictures } from './NamedPictures.tsx';
import { SkinToneChoice } from './SkinToneChoice.tsx';
import { useChannelEmojis } from './useChannelEmojis.ts';
import { useEmojiWords } from './useEmojiWords.ts';
import { useOfferedCommunityEmojis } from './useOfferedCommunityEmojis.ts';
import './EmojiSearch.css';

interface EmojiSearchProps {
  recents: readonly RecentEmoji[];
  tone: number;
  communityId: string | undefined;
  offersChannelEmojis: boolean;
  /**
   * The tone is held by the parent and comes back as a prop, which makes a new list of emojis.
   */
  onToneChange: (tone: number) => void;
  onChoose: (emoji: OfferedEmoji) => void;
  /**
   * Receives the text to be written, such as ":party_parrot:", and not an emoji with its label.
   */
  onChoosePicture: (text: string) => void;
}

/** All emojis, by category or by what they are called. */
export function EmojiSearch({
  recents,
  tone,
  communityId,
  offersChannelEmojis,
  onToneChange,
  onChoose,
  onChoosePicture,
}: EmojiSearchProps) {
  const { t, locale } = useTranslation('messaging');
  const shell = useShell();
  const field = useRef<HTMLInputElement>(null);
  // EmojiGrid fills this ref. It is held here so that ArrowDown in the search field can move the
  // focus into the grid.
  const grid = useRef<HTMLDivElement>(null);
  const [typed, setTyped] = useState('');
  const [category, setCategory] = useState<PickerCategory>('frequent');
  // Runs once after mounting. preventScroll keeps the page from jumping to the field.
  useEffect(() => field.current?.focus({ preventScroll: true }), []);

  // Hundreds of pictures may come and go with each letter; the letter itself comes first.
  const search = useDeferredValue(typed);
  const isTurkish = locale === 'tr';
  const words = useEmojiWords(locale);
  // The list has to stay the same array between renders that change nothing in it: the grid
  // scrolls to the top and starts over with its first portion whenever it gets another one.
  const emojis = useMemo(() => {
    const offered = offerEmojis({ category, search, tone, recents, words });
    // Replaces the label itself, so the grid and the recent emojis get the Turkish one too. An
    // emoji without it keeps its general label.
    return isTurkish ? offered.map(emoji => ({ ...emoji, label: emoji.labelTr ?? emoji.label })) : offered;
  }, [category, search, tone, recents, words, isTurkish]);
  // Blanks around the text and upper case do not matter: " Party " finds "party_parrot". With
  // nothing typed every name passes, whatever the category.
  const isWanted = ({ name }: { name: string }) => name.toLowerCase().includes(typed.trim().toLowerCase());
  const ofCommunity = useOfferedCommunityEmojis(communityId).filter(isWanted);
  // The hook is called even where channel emojis are not offered, since React needs the same hooks
  // in each render. The flag tells it so.
  const ofChannels = useChannelEmojis(offersChannelEmojis).filter(isWanted);

  return (
    <div className="chat-emoji-search">
      <header>
        <h2>{t('emojiPicker.expression')}</h2>
        <SkinToneChoice value={tone} onChange={onToneChange} />
      </header>
      <TextInput
        ref={field}
        value={typed}
        onChange={setTyped}
        placeholder={t('emojiPicker.search')}
        aria-label={t('emojiPicker.search')}
        start={<Icon name="search" size="sm" />}
        data-dialog-initial-focus
        onKeyDown={event => {
          // Without emojis the grid has no first child that could take the focus.
          if (event.key !== 'ArrowDown' || !emojis.length) return;
          event.preventDefault();
          (grid.current!.firstElementChild as HTMLElement).focus();
        }}
      />
      <CategoryTabs
        selected={typed ? undefined : category}
        onSelect={next => {
          // The text has to go as well, or the search would go on and the chosen tab would not
          // show as selected.
          setTyped('');
          setCategory(next);
        }}
      />
      <ScrollArea>
        <NamedPictures
          title={t('emojiPicker.communityTitle')}
          pictures={ofCommunity.map(emoji => ({ ...emoji, text: `:${emoji.name}:`, tooltip: `:${emoji.name}:` }))}
          onChoose={onChoosePicture}
        />
        <NamedPictures
          title={shell.use(channelEmojis).title(locale)}
          pictures={ofChannels.map(emoji => ({ ...emoji, text: channelEmojiToken(emoji.id), tooltip: emoji.name }))}
          onChoose={onChoosePicture}
        />
        <h3>{typed ? t('emojiPicker.results') : t(`emojiPicker.${category}`)}</h3>
        <EmojiGrid
          ref={grid}
          label={typed ? t('emojiPicker.search') : t(`emojiPicker.${category}`)}
          emojis={emojis}
          onChoose={onChoose}
        />
        {!emojis.length && !ofCommunity.length && !ofChannels.length && <p>{t('emojiPicker.empty')}</p>}
      </ScrollArea>
      <footer>
        <span>Microsoft Fluent · MIT</span>
        <span aria-live="polite">{t('emojiPicker.count', { count: emojis.length })}</span>
      </footer>
    </div>
  );
}
