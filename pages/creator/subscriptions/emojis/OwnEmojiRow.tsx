import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { ChannelEmojiRecord } from '../channelEmojiService.ts';
import { channelSubscriptionText } from '../channelSubscriptionText.ts';
import { emojiDesk } from '../emojiDesk.ts';
import { EmojiPicture } from './EmojiPicture.tsx';
import { TierSelect } from './TierSelect.tsx';

interface OwnEmojiRowProps {
  emoji: ChannelEmojiRecord;
  onChanged(): void;
}

/** One of the channel's emojis: how far it is, and who may write it. */
export function OwnEmojiRow({ emoji, onChanged }: OwnEmojiRowProps) {
  const { t } = channelSubscriptionText.useTexts();
  const shell = useShell();
  const [isBusy, setBusy] = useState(false);
  const { id, name, state, tier } = emoji;

  async function change(work: Promise<ServiceResult>) {
    setBusy(true);
    const answer = await work;
    setBusy(false);
    if (!answer.ok) pushFailure(answer.error, 'subscriptionChange');
    onChanged();
  }
  async function remove() {
    const title = `${t('emoji.remove')} · ${name}`;
    if (await askToConfirm(shell, { title, verb: t('emoji.remove'), refusal: t('cancel'), tone: 'danger' })) {
      await change(emojiDesk.remove(id));
    }
  }
  return (
    <div className="creator-emoji">
      <EmojiPicture emoji={emoji} />
      <strong>{name}</strong>
      <Tag tone={state === 'approved' ? 'success' : 'neutral'}>{t(`emoji.state.${state}`)}</Tag>
      <TierSelect
        value={tier}
        of={name}
        disabled={isBusy}
        onChange={next => void change(emojiDesk.setTier(id, next))}
      />
      <IconButton
        icon="trash"
        label={`${t('emoji.remove')}: ${name}`}
        disabled={isBusy}
        onClick={() => void remove()}
      />
    </div>
  );
}
