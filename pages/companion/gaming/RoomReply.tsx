import { type SubmitEvent, useEffect, useRef, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

interface RoomReplyProps {
  roomId: string;
  text: string;
  onWrite: (change: (text: string) => string) => void;
}

/** A line to the room. The key for quick replies leads here, out of the game. */
export function RoomReply({ roomId, text, onWrite }: RoomReplyProps) {
  const { t } = useTranslation('messaging');
  const [isSending, setSending] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    const companion = bridge()?.companion;
    return companion?.onSync(async ({ topic }) => {
      if (topic === 'gaming-quick-reply' && (await companion.focusGamingReply())) field.current?.focus();
    });
  }, []);

  async function send(event: SubmitEvent) {
    event.preventDefault();
    const companion = bridge()?.companion;
    if (!text.trim() || isSending || !companion) return;
    setSending(true);
    // It goes to wherever the person is, which this window may hear of later.
    const voice = await companion.getGamingVoice();
    const wasSent = voice?.roomContext?.channelId === roomId && (await companion.sendGamingRoomReply(text));
    setSending(false);
    if (!wasSent) return pushToast(systemText('socialError.temporary'), 'error');
    onWrite(now => (now === text ? '' : now));
    field.current?.blur();
  }
  return (
    <form onSubmit={send}>
      <input
        ref={field}
        value={text}
        aria-label={t('redesign.reply')}
        placeholder={`${t('redesign.reply')}…`}
        onChange={({ target }) => onWrite(() => target.value)}
      />
    </form>
  );
}
