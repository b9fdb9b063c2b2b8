import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { channelSubscriptionText } from '../channelSubscriptionText.ts';
import { EmojiReviewList } from '../EmojiReviewList.tsx';
import { emojiAddresses } from '../emojiAddresses.ts';
import { emojiDesk } from '../emojiDesk.ts';

/** For creators who also look after the emojis of all channels. Nothing for the others, and while there is nothing to do. */
export function EmojiReviews() {
  const { t } = channelSubscriptionText.useTexts();
  const { use, userId } = useShell();
  const waiting = useLoaded(userId, () => emojiDesk.listReviews(use(emojiAddresses)));
  if (waiting.state !== 'there' || !waiting.data.length) return null;
  return (
    <section className="creator-emojis" aria-label={t('emoji.review')}>
      <GroupHeading>{t('emoji.review')}</GroupHeading>
      <EmojiReviewList emojis={waiting.data} onDecided={waiting.reload} />
    </section>
  );
}
