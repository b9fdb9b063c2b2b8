import { EmojiGlyph } from '#chat/emoji/EmojiGlyph.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { AudioItemType, AudioReactionSummary, RadioSession } from '../catalogue/audioRecords.ts';
import { audioReactions } from './audioReactions.ts';
import './AudioReactions.css';

/** Offered also before anybody has used them. */
const usual = ['👍', '🔥', '💡', '👏'];

interface AudioReactionsProps {
  type: AudioItemType;
  audio: Pick<RadioSession, 'id' | 'reactionSummary'>;
  /** Otherwise people can only take back what they have given. */
  isOffered: boolean;
  onChange(): void;
}

/** What listeners think of an episode or a broadcast, in a picture each. */
export function AudioReactions({ type, audio, isOffered, onChange }: AudioReactionsProps) {
  const { t } = useTranslation('messaging');
  const { id, reactionSummary: given } = audio;
  const unused = usual.filter(emoji => given.every(reaction => reaction.emoji !== emoji));
  const all = [...given, ...unused.map(emoji => ({ emoji, count: 0, reactedByCurrentUser: false }))];
  const rank = ({ emoji }: AudioReactionSummary) => (usual.includes(emoji) ? usual.indexOf(emoji) : usual.length);
  const shown = all.toSorted((one, other) => rank(one) - rank(other)).filter(({ count }) => isOffered || count > 0);
  if (!shown.length) return null;

  async function toggle({ emoji, reactedByCurrentUser: isGiven }: AudioReactionSummary) {
    const answer = await audioReactions.react(type, id, emoji, !isGiven);
    if (!answer.ok) pushFailure(answer.error);
    // Also after a refusal: what they look at may be gone.
    onChange();
  }
  return (
    <div className="audio-reactions">
      {shown.map(reaction => {
        const { emoji, count, reactedByCurrentUser: isGiven } = reaction;
        return (
          <button
            key={emoji}
            type="button"
            aria-label={t('emojiPicker.reactWith', { emoji })}
            aria-pressed={isGiven}
            disabled={!isOffered && !isGiven}
            onClick={() => void toggle(reaction)}
          >
            <EmojiGlyph emoji={emoji} />
            {count > 0 && count}
          </button>
        );
      })}
    </div>
  );
}
