import { MessageText } from '#chat/body/MessageText.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { ChatWriting, LiveChatPendingSend } from './chatWriting.ts';
import { canSendAgain, refusalTexts } from './refusalTexts.ts';

interface ChatSendProps {
  send: LiveChatPendingSend;
  /** Nobody is there to take it. */
  isHeldUp: boolean;
  writing: Pick<ChatWriting, 'sendAgain' | 'edit'>;
  communityId: string;
  currentUserId: string;
}

/** What somebody has written and the others don't see yet. */
export function ChatSend({ send, isHeldUp, writing, communityId, currentUserId }: ChatSendProps) {
  const { t, locale } = useTranslation('live');
  const { t: tLiveNow } = liveNowText.useTexts();
  const { t: tMessaging } = useTranslation('messaging');
  const { id, body, refusal } = send;

  function explain(code: string): string {
    const key = refusalTexts[code];
    if (key) return tLiveNow(key);
    return code === 'CHANNEL_EMOJI_LOCKED' ? explainFailure({ code }, locale) : tLiveNow('chat.notSent');
  }
  return (
    <article className="live-chat-line" data-is-own data-is-waiting>
      <strong>{t('chat.you')}</strong>
      <MessageText body={body} currentUserId={currentUserId} communityId={communityId} />
      {refusal || isHeldUp ? (
        <div role={refusal && canSendAgain(refusal) ? 'alert' : 'status'} data-refused={refusal !== undefined}>
          <span>{refusal ? explain(refusal) : tMessaging('delivery.queued_offline')}</span>
          {refusal && canSendAgain(refusal) && (
            <Button kind="quiet" size="s" onClick={() => writing.sendAgain(id)}>
              {tLiveNow('chat.retrySend')}
            </Button>
          )}
          <Button kind="quiet" size="s" onClick={() => writing.edit(id)}>
            {tLiveNow('chat.editFailed')}
          </Button>
        </div>
      ) : (
        <small>{tLiveNow('chat.sending')}</small>
      )}
    </article>
  );
}
