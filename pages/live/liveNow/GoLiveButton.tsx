import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { isLiveBroadcastRoomForSession } from '#voice/credentials/roomNames.ts';
import { useStreamsOf } from '../shares/useStreamsOf.ts';
import { liveNowText } from '../texts/liveNowText.ts';
import { useGoLive } from './parts/useGoLive.ts';

/** Leads to one's own stream, or to the channels where one can begin it. */
export function GoLiveButton() {
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const { navigation, userId } = useShell();
  const [own] = useStreamsOf({ broadcaster_user_id: userId }).shares;
  const goLive = useGoLive();
  if (own) {
    const { id, livekitRoomName } = own;
    const detail = isLiveBroadcastRoomForSession(livekitRoomName, id) ? 'studioSessionId' : 'liveSessionId';
    return (
      <Button kind="live" icon="live" onClick={() => void navigation.open({ view: 'live', [detail]: id })}>
        {t('account.own')}
      </Button>
    );
  }
  return (
    <Button kind="live" icon="live" onClick={goLive}>
      {tLive('studioNav.broadcast')}
    </Button>
  );
}
