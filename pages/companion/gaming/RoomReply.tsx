import { type SubmitEvent, useEffect, useRef, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** A line to the room. The key for quick replies leads here, out of the game. */
export function RoomReply() {
  const { t } = useTranslation('messaging');
  const [text, setText] = useState('');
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
    if (!text.trim() || isSending) return;
    setSending(true);
    const wasSent = await bridge()?.companion?.sendGamingRoomReply(text);
    setSending(false);
    if (!wasSent) return pushToast(systemText('socialError.temporary'), 'error');
    setText('');
    field.current?.blur();
  }
  return (
    <form onSubmit={send}>
      <input
        ref={field}
        value={text}
        aria-label={t('redesign.reply')}
        placeholder={`${t('redesign.reply')}…`}
        onChange={event => setText(event.target.value)}
      />
    </form>
  );
}
