import { useState } from 'react';
import { EmojiGlyph } from '#chat/emoji/EmojiGlyph.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Popover } from '#ui/layers/Popover.tsx';
import { DockButton } from '#ui/stage/Dock.tsx';
import { type ReactionKind, reactionKinds, reactions } from '../../signals/reactions.ts';
import { roomSignals } from '../../signals/roomSignals.ts';

/** Answers whoever speaks without a word. */
export function ReactionButton() {
  const { use } = useShell();
  const { t } = useTranslation('voice');
  const { t: tFeed } = useTranslation('feed');
  const [anchor, setAnchor] = useState<Element | null>(null);
  const label = tFeed('card.react');

  async function react(kind: ReactionKind) {
    setAnchor(null);
    const answer = await use(roomSignals).react(kind);
    if (!answer.ok) pushFailure(answer.error);
  }
  return (
    <>
      <DockButton
        icon="smile"
        label={label}
        aria-haspopup="dialog"
        aria-expanded={anchor !== null}
        onClick={event => setAnchor(event.currentTarget)}
      />
      <Popover
        anchor={anchor}
        onClose={() => setAnchor(null)}
        label={label}
        side="top"
        align="center"
        className="voice-reactions"
      >
        {reactionKinds.map(kind => (
          <button key={kind} type="button" aria-label={t(`reaction.${kind}`)} onClick={() => void react(kind)}>
            <EmojiGlyph emoji={reactions[kind]} />
          </button>
        ))}
      </Popover>
    </>
  );
}
