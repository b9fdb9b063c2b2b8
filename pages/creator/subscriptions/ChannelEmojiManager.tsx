import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { channelSubscriptionText } from './channelSubscriptionText.ts';
import { emojiAddresses } from './emojiAddresses.ts';
import { emojiDesk } from './emojiDesk.ts';
import { ChannelBadgeAssignments } from './emojis/ChannelBadgeAssignments.tsx';
import { EmojiReviews } from './emojis/EmojiReviews.tsx';
import { EmojiUpload } from './emojis/EmojiUpload.tsx';
import { OwnEmojiRow } from './emojis/OwnEmojiRow.tsx';
import './ChannelEmojiManager.css';

/** In milliseconds: somebody may have looked at one that waits. */
const pause = 30_000;

/** The emojis and badges that a creator gives to those who support their channel. */
export function ChannelEmojiManager() {
  const { t } = channelSubscriptionText.useTexts();
  const { t: tChannel } = useTranslation('monetization');
  const { use, userId } = useShell();
  const own = useLoaded(userId, () => emojiDesk.list(use(emojiAddresses)));
  const isOneWaiting = own.state === 'there' && own.data.some(({ state }) => state === 'pending');
  useLookRegularly(own.reload, isOneWaiting ? pause : undefined);
  const mayUpload = own.state !== 'failed' || own.error.code !== 'PUBLISHER_REQUIRED';
  return (
    <>
      {mayUpload && <EmojiUpload onUploaded={own.reload} />}
      <WhenLoaded loaded={own} topic="emojiRefusal" skeleton={<Skeleton rows={3} />}>
        {emojis => (
          <>
            <section className="creator-emojis" aria-label={tChannel('channelEmojis.title')}>
              <GroupHeading>{tChannel('channelEmojis.title')}</GroupHeading>
              {emojis.length ? (
                emojis.map(emoji => <OwnEmojiRow key={emoji.id} emoji={emoji} onChanged={own.reload} />)
              ) : (
                <EmptyRoom small scene="shelf" title={t('emoji.empty')} />
              )}
            </section>
            <ChannelBadgeAssignments emojis={emojis.filter(({ state }) => state === 'approved')} />
          </>
        )}
      </WhenLoaded>
      <EmojiReviews />
    </>
  );
}
