/*
 * Chooses between a short row of quick reactions and the full search, and keeps the recent emojis
 * and the skin tone for both. A standard emoji is recorded as recent before its text goes to
 * onSelect, while pictures of communities and channels go there directly.
 */
import { useCallback, useState } from 'react';
import { emojiRecents, emojiSkinTone } from '../emojiRecents.ts';
import { EmojiSearch } from './EmojiSearch.tsx';
import { type OfferedEmoji, offerQuickly } from './emojiOffer.ts';
import { QuickReactions } from './QuickReactions.tsx';

interface EmojiPickerPanelProps {
  mode: 'composer' | 'reaction';
  communityId: string | undefined;
  onSelect: (text: string) => void;
}

export function EmojiPickerPanel({ mode, communityId, onSelect }: EmojiPickerPanelProps) {
  // The mode counts only at the first render. Once opened, the search stays open.
  const [isExpanded, setExpanded] = useState(mode === 'composer');
  const [recents, setRecents] = useState(emojiRecents.list);
  const [tone, setTone] = useState(emojiSkinTone.read);
  // Keeps its identity while onSelect does, so that the memoized grid need not render again for a
  // new callback.
  const choose = useCallback(
    ({ emoji, label }: OfferedEmoji) => {
      setRecents(emojiRecents.record(emoji, label));
      onSelect(emoji);
    },
    [onSelect],
  );
  if (!isExpanded) {
    return <QuickReactions emojis={offerQuickly(recents, tone)} onChoose={choose} onMore={() => setExpanded(true)} />;
  }
  return (
    <EmojiSearch
      recents={recents}
      tone={tone}
      communityId={communityId}
      offersChannelEmojis={mode === 'composer'}
      onToneChange={next => {
        emojiSkinTone.write(next);
        setTone(next);
      }}
      onChoose={choose}
      onChoosePicture={onSelect}
    />
  );
}
