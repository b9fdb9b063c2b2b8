import { ShortComposer } from '#chat/composer/ShortComposer.tsx';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { channelSubscriptionService } from '#creator/subscriptions/channelSubscriptionService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { LiveChat } from '../liveChat.ts';
import { longestMessage } from './chatWriting.ts';
import { refusalTexts } from './refusalTexts.ts';

interface ChatComposerProps {
  chat: LiveChat;
  communityId: string;
}

/** A lost connection closes nothing: what is written meanwhile goes out as soon as it is back. */
export function ChatComposer({ chat, communityId }: ChatComposerProps) {
  const shell = useShell();
  const { t } = useTranslation('live');
  const { t: tLiveNow } = liveNowText.useTexts();
  const { status, settings, lock } = useStoreValue(chat);
  const draft = useStoreValue(chat.writing, ({ draft }) => draft);
  const isLocked = settings?.canSend === false;

  function findBarrier(): string | undefined {
    if (status === 'denied') return t('chat.unavailable');
    const reason = lock && refusalTexts[lock];
    if (reason) return tLiveNow(reason);
    if (isLocked) return tLiveNow(settings.subscribersOnly ? 'chat.onlySubscribers' : 'chat.restricted');
    return undefined;
  }
  const barrier = findBarrier();
  const isForSubscribers = isLocked && settings.subscribersOnly && !settings.isSubscriber && !settings.canModerate;
  const publisherId = isForSubscribers ? settings.publisherId : undefined;
  const offer = useLoaded(publisherId, async () => ({
    ok: true,
    data: { isOpen: (await channelSubscriptionService.readPublisherOffer(publisherId!))?.available === true },
  }));
  return (
    <>
      {publisherId && offer.state === 'there' && offer.data.isOpen && (
        <Button kind="soft" size="s" onClick={() => void openProfile(shell, publisherId)}>
          {tLiveNow('chat.subscribe')}
        </Button>
      )}
      <ShortComposer
        text={draft}
        onWrite={chat.writing.write}
        onSend={chat.writing.send}
        label={t('chat.inputLabel')}
        hint={barrier ?? t('chat.placeholder')}
        sendLabel={t('chat.send')}
        isClosed={barrier !== undefined}
        longestText={longestMessage}
        communityId={communityId}
      />
    </>
  );
}
