import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { subscriptionText } from '../subscriptionText.ts';
import { EmojiPicture } from './EmojiPicture.tsx';
import { emojiDesk } from './emojiDesk.ts';

/** For those who look after the emojis of all channels. Nothing for everybody else, and while there is nothing to do. */
export function EmojiReviews() {
  const { t } = subscriptionText.useTexts();
  const waiting = useLoaded(useShell().userId, () => emojiDesk.list('review'));
  const [isBusy, setBusy] = useState(false);
  if (waiting.state !== 'there' || !waiting.data.length) return null;

  async function decide(id: string, isApproved: boolean) {
    setBusy(true);
    const answer = await emojiDesk.review(id, isApproved);
    setBusy(false);
    if (!answer.ok) pushFailure(answer.error);
    waiting.reload();
  }
  return (
    <section className="creator-emojis" aria-label={t('emoji.review')}>
      <GroupHeading>{t('emoji.review')}</GroupHeading>
      {waiting.data.map(emoji => (
        <div key={emoji.id} className="creator-emoji">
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
        </div>
      ))}
    </section>
  );
}
