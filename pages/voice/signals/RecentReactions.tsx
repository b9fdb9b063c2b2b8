import { EmojiGlyph } from '#chat/emoji/EmojiGlyph.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { type MeetingReactionKind, reactions } from './reactions.ts';

/** Whoever claps again and again covers no face. */
const most = 3;

interface RecentReactionsProps {
  identity: string;
  /** Of everybody in the room, the newest last. */
  all: readonly { readonly id: string; readonly identity: string; readonly kind: MeetingReactionKind }[];
}

/** How somebody has reacted in the last moments. */
export function RecentReactions({ identity, all }: RecentReactionsProps) {
  const { t } = useTranslation('voice');
  const own = all.filter(one => one.identity === identity).slice(-most);
  return own.map(({ id, kind }) => (
    <span key={id} role="img" aria-label={t(`reaction.${kind}`)}>
      <EmojiGlyph emoji={reactions[kind]} />
    </span>
  ));
}
