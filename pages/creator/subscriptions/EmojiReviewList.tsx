import { useState } from 'react';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { ChannelEmojiRecord } from './channelEmojiService.ts';
import { channelSubscriptionText } from './channelSubscriptionText.ts';
import { emojiDesk } from './emojiDesk.ts';
import { EmojiPicture } from './emojis/EmojiPicture.tsx';
import './ChannelEmojiManager.css';

interface EmojiReviewListProps {
  emojis: readonly ChannelEmojiRecord[];
  onDecided(): void;
}

/** Emojis of all channels that wait for a decision, or that somebody has reported. */
export function EmojiReviewList({ emojis, onDecided }: EmojiReviewListProps) {
  const { t } = channelSubscriptionText.useTexts();
  const [isBusy, setBusy] = useState(false);

  async function decide(id: string, isApproved: boolean) {
    setBusy(true);
    const answer = await emojiDesk.review(id, isApproved);
    setBusy(false);
    if (!answer.ok) pushFailure(answer.error, 'subscriptionChange');
    onDecided();
  }
  return emojis.map(emoji => (
    <article key={emoji.id} className="creator-emoji">
      <EmojiPicture emoji={emoji} />
      <strong>{emoji.name}</strong>
      <Tag>{t(`emoji.state.${emoji.state}`)}</Tag>
      {emoji.state === 'pending' && (
        <Button
          size="s"
          disabled={isBusy}
          aria-label={`${t('emoji.approve')}: ${emoji.name}`}
          onClick={() => void decide(emoji.id, true)}
        >
          {t('emoji.approve')}
        </Button>
      )}
      <Button
        size="s"
        disabled={isBusy}
        aria-label={`${t('emoji.disable')}: ${emoji.name}`}
        onClick={() => void decide(emoji.id, false)}
      >
        {t('emoji.disable')}
      </Button>
    </article>
  ));
}
