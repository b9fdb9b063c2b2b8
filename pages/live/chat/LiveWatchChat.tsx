import { useState } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { channelSubscriptionService } from '#creator/subscriptions/channelSubscriptionService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { liveNowText } from '../texts/liveNowText.ts';
import { type LiveChat, liveChats } from './liveChat.ts';
import { ChatComposer } from './parts/ChatComposer.tsx';
import { ChatMessages } from './parts/ChatMessages.tsx';
import './LiveWatchChat.css';

export interface LiveWatchChatProps {
  open: boolean;
  sessionId: string;
  communityId: string;
  channelName: string;
  onToggle: () => void;
}

/** What people write to each other beside a stream. What somebody has begun to write waits while it is closed. */
export function LiveWatchChat({ open, sessionId, communityId, channelName, onToggle }: LiveWatchChatProps) {
  const { t } = useTranslation('live');
  const chat = useShell().use(liveChats)(sessionId);
  const isOverPage = useStoreValue(isAsideOverPage);
  const place = channelName || t('chat.channelFallback');
  const hasLost = useStoreValue(chat, ({ status }) => status === 'error');
  useRetryWhenBack(() => open && hasLost && chat.reload());
  if (!open) return null;
  return (
    <Aside className="live-chat" label={t('chat.aria')} onClose={isOverPage ? onToggle : undefined}>
      <header className="live-chat-head">
        <h2>{t('chat.title')}</h2>
        <small>#{place}</small>
        <IconButton icon="close" label={t('chat.close')} onClick={onToggle} />
      </header>
      {hasLost && (
        <Notice tone="warning" icon="warning" action={{ label: t('chat.retry'), onSelect: chat.reload }}>
          {t('chat.status.error')}
        </Notice>
      )}
      <SubscribersOnly chat={chat} />
      <ChatMessages chat={chat} communityId={communityId} />
      <ChatComposer chat={chat} communityId={communityId} />
    </Aside>
  );
}

/** For those who look after the chat. The others read in the composer why they can't write. */
function SubscribersOnly({ chat }: { chat: LiveChat }) {
  const { t } = liveNowText.useTexts();
  const settings = useStoreValue(chat, ({ settings }) => settings);
  const { t: tLive } = useTranslation('live');
  const shell = useShell();
  const [isChanging, setChanging] = useState(false);
  if (!settings?.canModerate) return null;
  const { publisherId } = settings;

  /** Where nobody can subscribe, one switch would silence everybody. */
  async function isMeant(): Promise<boolean> {
    const offer = await channelSubscriptionService.readPublisherOffer(publisherId);
    if (offer?.available) return true;
    const title = t('chat.onlySubscribersSwitch');
    return askToConfirm(shell, { title: `${title}?`, body: tLive('chat.noSubscribers'), verb: title });
  }
  async function change(isWanted: boolean) {
    setChanging(true);
    const answer = !isWanted || (await isMeant()) ? await chat.setSubscribersOnly(isWanted) : undefined;
    setChanging(false);
    if (answer && !answer.ok) pushFailure(answer.error, 'subscriptionChange');
  }
  return (
    <Switch
      className="live-chat-rule"
      label={t('chat.onlySubscribersSwitch')}
      checked={settings.subscribersOnly}
      disabled={isChanging}
      onChange={isWanted => void change(isWanted)}
    />
  );
}
