/*
 * Shows somebody who shares a screen that it can be watched, and by how many. The id from
 * `ownStream` decides which share is loaded, and a subscription for the same id reloads it when
 * its session or live state changes, which keeps the number of viewers current. The compact button
 * and the wide one share their title and their click.
 */
import { useEffect } from 'react';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Dot } from '#ui/controls/Count.tsx';
import { UnreadButton } from '#ui/controls/UnreadButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { useChatNews } from '../chat/useChatNews.ts';
import { liveScreenShareService } from '../shares/liveScreenShareService.ts';
import { ownStream } from './ownStream.ts';
import './OwnStreamNotice.css';

/** Tells whoever shares a screen that others can watch it, and who. It leads to what they see. */
export function OwnStreamNotice({ compact = false }: { compact?: boolean }) {
  const shell = useShell();
  const { use, navigation } = shell;
  const { t } = useTranslation('live');
  const liveSessionId = useStoreValue(use(ownStream));
  // The `!` relies on `useLoaded` not calling this function while its key is undefined.
  const stream = useLoaded(liveSessionId ?? undefined, () =>
    liveScreenShareService.getVisibleLiveShareById(liveSessionId!),
  );
  const { reload } = stream;
  useEffect(() => {
    if (!liveSessionId) return;
    const listeners = { onSessionChange: reload, onLiveStateChange: reload };
    // What this returns is the effect's cleanup, so a new id ends the old subscription first.
    return liveScreenShareService.subscribeToLiveShareSession(liveSessionId, listeners);
  }, [liveSessionId, reload]);
  const texts = useUiTexts();
  const hasNews = useChatNews(liveSessionId);
  // 0 also stands for a share that isn't loaded; the title then leaves the number out.
  const viewers = stream.state === 'there' ? stream.data.viewerCount : 0;
  const open = () => {
    // Read at the click, so that a change of room causes no render. It serves only while the
    // stream has no id; with neither, the click does nothing.
    const place = use(voiceSession).getSnapshot().roomContext;
    if (liveSessionId) void navigation.open({ view: 'live', liveSessionId });
    else if (place) void openCommunity(shell, place.communityId, place.channelId);
  };
  const title = viewers ? `${t('own.title')} · ${t('player.viewersAria', { count: viewers })}` : t('own.title');
  if (compact)
    return <UnreadButton icon="screen" className="live-own" label={title} unread={hasNews} filled onClick={open} />;
  return (
    <button type="button" className="live-own" onClick={open}>
      <Icon name="screen" size={18} filled />
      <span>
        <strong>{title}</strong>
        {stream.state === 'there' && <small>{t('own.audience', { channel: stream.data.channelName })}</small>}
      </span>
      {hasNews && <Dot label={texts.unread} />}
    </button>
  );
}
